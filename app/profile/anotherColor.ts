import { avatarColorsFrom } from '#core/lib/colors.ts';

/** A colour for a person: that of their name, and at each further press the next one that no colleague has. */
export function anotherColor(name: string, present: string, taken: ReadonlySet<string | null>): string {
  const colors = avatarColorsFrom(name);
  const free = colors.filter((color) => !taken.has(color));
  const offered = free.length > 0 ? free : colors;
  return offered[(offered.indexOf(present) + 1) % offered.length]!;
}
