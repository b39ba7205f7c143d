import { avatarColorsFrom } from '#core/lib/colors.ts';

/** A colour for a new client: that of its name, or the next one that no other client has. */
export function clientColor(name: string, used: ReadonlySet<string | null>): string {
  const colors = avatarColorsFrom(name);
  return colors.find((color) => !used.has(color)) ?? colors[0]!;
}
