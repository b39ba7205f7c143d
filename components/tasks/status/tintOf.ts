import { lightenColor, readableInk } from '#core/lib/colors.ts';

/** How a choice says its colour, such as that of a status: on a pale ground, in words that can be read there. */
export function tintOf(color: string, isDark: boolean) {
  const backgroundColor = lightenColor(color, 0.9, isDark);
  return { backgroundColor, color: readableInk(color, backgroundColor) };
}
