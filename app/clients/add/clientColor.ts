import { AVATAR_COLORS, getAvatarColor } from '#core/lib/colors.ts';

/** A colour for a new client: that of its name, or the next one that no other client has. */
export function clientColor(name: string, used: ReadonlySet<string | null>): string {
  const own = getAvatarColor(name);
  const start = AVATAR_COLORS.indexOf(own as (typeof AVATAR_COLORS)[number]);
  const inOrder = [...AVATAR_COLORS.slice(start), ...AVATAR_COLORS.slice(0, start)];
  return inOrder.find((color) => !used.has(color)) ?? own;
}
