import { AVATAR_COLORS, getAvatarColor } from './colors.ts';

/** A colour for somebody new: that of the name, or the next one that no other has. */
export function unusedColor(name: string, others: readonly { readonly color: string | null }[]): string {
  const used = new Set(others.map(({ color }) => color?.toUpperCase()));
  const own = getAvatarColor(name);
  const start = AVATAR_COLORS.indexOf(own as (typeof AVATAR_COLORS)[number]);
  const inOrder = [...AVATAR_COLORS.slice(start), ...AVATAR_COLORS.slice(0, start)];
  return inOrder.find((color) => !used.has(color)) ?? own;
}
