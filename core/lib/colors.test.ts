/*
 * Tables of inputs pin down the colours that names and ids get, and the arithmetic behind text,
 * tints and ink. Ids are compared with literal colours, so moving a palette entry that they use
 * fails here. Missing or unreadable input has cases too, since it gets a colour instead of an
 * error.
 */
import { expect, test } from 'vitest';
import {
  AVATAR_COLORS,
  colorForId,
  colorNameToHex,
  contrast,
  getAvatarColor,
  getTextColor,
  idToColor,
  lightenColor,
  readableInk,
} from './colors.ts';
import { CSS_COLOR_NAMES, CSS_COLORS } from './cssColors.ts';

test.each([
  ['MediumPurple', '#9370db'],
  ['indianred', '#cd5c5c'],
  ['lightgrey', '#d3d3d3'],
  ['grey', '#ffffff'],
  ['constructor', '#ffffff'],
  ['', '#ffffff'],
  [null, '#ffffff'],
])('the colour named %s is %s', (name, hex) => {
  expect(colorNameToHex(name)).toBe(hex);
});

// The digits of an id count modulo 8: "user-17" gives 17 and so entry 1, while "nobody" has none,
// which reads as 0. The number 0 itself is taken for a missing id.
test.each([
  [9, '#2196F3'],
  ['user-17', '#2196F3'],
  [-15, '#607D8B'],
  ['nobody', '#E91E63'],
  ['123456789012345679', '#E91E63'], // read as floating-point, whose last digits are gone
  [0, '#3F51B5'],
  [undefined, '#3F51B5'],
])('the id %s has the colour %s', (id, color) => {
  expect(colorForId(id)).toBe(color);
});

test('the names that can be chosen all have a colour', () => {
  expect([Object.keys(CSS_COLORS).length, CSS_COLOR_NAMES.length]).toEqual([141, 129]);
});

// Indianred weighs 125.787, just over the limit of 125, so its text is dark. Alpha digits are
// ignored.
test.each([
  ['#ffffff', '#303030'],
  ['#00000080', 'white'],
  ['indianred', '#303030'],
  ['navy', 'white'],
  ['#fff', '#303030'],
  ['#000', 'white'],
  ['no colour', '#303030'],
])('text on %s is %s', (ground, text) => {
  expect(getTextColor(ground)).toBe(text);
});

test.each([
  ['abc', 0],
  ['Marketing', 4], // its hash leaves the 32-bit range on the way
  ['', 7],
  [undefined, 7],
])('the avatar of "%s" has colour %i of the palette', (name, index) => {
  expect(getAvatarColor(name)).toBe(AVATAR_COLORS[index]);
});

test.each([
  ['abc', '#8BC34A'], // 96,354 mod 20 = 14
  [7, '#FFEB3B'], // "7" is 55, mod 20 = 15
  [undefined, '#E91E63'],
])('the colour of id %s is %s', (id, color) => {
  expect(idToColor(id)).toBe(color);
});

// For #f00 at 0.5, green and blue come to 127.5, which rounds to 128, or 80 in hex.
test.each([
  ['#0255D6', 0, false, '#0255d6'],
  ['#0255D6', 1, false, '#ffffff'],
  ['#0255D6', 1, true, '#191b22'],
  ['white', 0.5, false, '#ffffff'],
  ['#f00', 0.5, false, '#ff8080'],
  ['unreadable', 0.9, true, '#3a3c42'],
])('%s lightened by %d (dark: %s) is %s', (color, amount, dark, tint) => {
  expect(lightenColor(color, amount, dark)).toBe(tint);
});

test('ink keeps its colour when it reads on its ground, and reads when it did not', () => {
  expect(readableInk('#0255D6', 'white')).toBe('#0255d6');
  // Light grounds pull the ink towards black, dark ones towards white.
  for (const [color, ground] of [
    ['#ffc700', '#fff'],
    ['#D3E3FF', 'white'],
    ['navy', '#191b22'],
  ] as const) {
    expect(contrast(readableInk(color, ground), ground)).toBeGreaterThanOrEqual(4.5);
  }
});
