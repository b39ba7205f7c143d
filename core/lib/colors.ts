import { CSS_COLORS } from './cssColors.ts';

type Color = string | null | undefined;

/** The chip of a client or project without a colour: grey in either theme. `getTextColor` knows what reads on it. */
export const DEFAULT_CLIENT_COLOR = 'var(--tlm-fill-strong)';
/** The avatar of a person without a colour. */
export const DEFAULT_USER_COLOR = '#3F51B5';

export const AVATAR_COLORS = [
  '#E91E63',
  '#2196F3',
  '#4CAF50',
  '#FF9800',
  '#9C27B0',
  '#00BCD4',
  '#FF5722',
  '#3F51B5',
  '#009688',
  '#FFC107',
  '#673AB7',
  '#03A9F4',
  '#8BC34A',
  '#FFEB3B',
  '#F44336',
  '#00ACC1',
  '#CDDC39',
  '#FF7043',
] as const;

/** The same with blue grey and brown. */
const ID_COLORS = [
  ...AVATAR_COLORS.slice(0, 7),
  '#607D8B',
  ...AVATAR_COLORS.slice(7, 10),
  '#795548',
  ...AVATAR_COLORS.slice(10),
];

/** The colour that a name always gets. */
export function getAvatarColor(name: string | null | undefined): string {
  return name ? pick(AVATAR_COLORS, name) : DEFAULT_USER_COLOR;
}

/** The colour that an id always gets. */
export function idToColor(id: string | number | null | undefined): string {
  return pick(ID_COLORS, String(id ?? ''));
}

/** The colour of a chat or of somebody in it; neighbouring ids differ. `ofNobody` is for a missing id. */
export function colorForId(id: string | number | null | undefined, ofNobody = DEFAULT_USER_COLOR): string {
  if (!id) return ofNobody;
  const number = typeof id === 'number' ? id : Number(id.replace(/\D/g, ''));
  return ID_COLORS[Math.abs(number) % 8]!;
}

/** Unknown names are white. */
export function colorNameToHex(name: Color): string {
  const key = (name ?? '').toLowerCase();
  return Object.hasOwn(CSS_COLORS, key) ? CSS_COLORS[key as keyof typeof CSS_COLORS] : '#ffffff';
}

/** Dark or white text, whichever reads better on a chip of this colour. */
export function getTextColor(ground: Color): '#303030' | 'white' | 'var(--tlm-ink-2)' {
  if (ground === DEFAULT_CLIENT_COLOR) return 'var(--tlm-ink-2)';
  const [red, green, blue] = toRgb(ground);
  return (299 * red + 587 * green + 114 * blue) / 1000 > 125 ? '#303030' : 'white';
}

/**
 * A tint to lie on the page: amount 0 is the colour itself, 1 the surface under it. The faintest tints (whole rows)
 * are halved so that long lists stay calm; a dark surface swallows tints, so it keeps more.
 */
export function lightenColor(color: Color, amount: number, dark = false): string {
  const keep = (1 - amount) * Math.min(1, Math.max(0.5, (1 - amount) * 10));
  return dark ? mix('#191b22', color, keep + 0.5 * keep * (1 - keep)) : mix('#ffffff', color, keep);
}

/** The colour itself when it reads on its ground (4.5:1), else the nearest darker or lighter shade of it that does. */
export function readableInk(color: Color, ground: Color): string {
  const end = contrast('#ffffff', ground) > contrast('#000000', ground) ? '#ffffff' : '#000000';
  let ink = mix(color, end, 0);
  for (let step = 1; contrast(ink, ground) < 4.5 && step <= 20; step++) ink = mix(color, end, step / 20);
  return ink;
}

/** How a choice says its colour, such as that of a status: on a pale ground, in words that can be read there. */
export function tintOf(color: Color, isDark: boolean) {
  const backgroundColor = lightenColor(color, 0.9, isDark);
  return { backgroundColor, color: readableInk(color, backgroundColor) };
}

/** From 1 (the same) to 21 (black on white). */
export function contrast(a: Color, b: Color): number {
  const ratio = (luminance(a) + 0.05) / (luminance(b) + 0.05);
  return Math.max(ratio, 1 / ratio);
}

function pick(palette: readonly string[], text: string): string {
  let hash = 0;
  // Only the shift wraps to 32 bits. The sum must not, or people would get other colours than they have elsewhere.
  for (let at = 0; at < text.length; at++) hash = text.charCodeAt(at) + (hash << 5) - hash;
  return palette[Math.abs(hash) % palette.length] as string;
}

type Rgb = readonly [red: number, green: number, blue: number];

function toRgb(color: Color): Rgb {
  const digits = /^#([\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})$/i.exec(color ?? '')?.[1] ?? colorNameToHex(color).slice(1);
  const pairs = digits.length < 6 ? digits.replace(/./g, '$&$&') : digits;
  const value = parseInt(pairs.slice(0, 6), 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
}

function mix(from: Color, to: Color, part: number): string {
  const [start, end] = [toRgb(from), toRgb(to)];
  const pair = (at: 0 | 1 | 2) => {
    const value = Math.round(start[at] + (end[at] - start[at]) * part);
    return value.toString(16).padStart(2, '0');
  };
  return `#${pair(0)}${pair(1)}${pair(2)}`;
}

function luminance(color: Color): number {
  const linear = (value: number) => (value <= 10 ? value / 3294.6 : ((value / 255 + 0.055) / 1.055) ** 2.4);
  const [red, green, blue] = toRgb(color);
  return 0.2126 * linear(red) + 0.7152 * linear(green) + 0.0722 * linear(blue);
}
