import { expect, test } from 'vitest';
import { breakableParts } from './breakableParts.ts';

test.each([
  ['words', 'नमस्ते '],
  ['no blanks', 'ที่นี่'],
  ['signs of two places', '🌲'],
  ['one endless blank', ' '],
])('a long text of %s comes whole, in short pieces that begin with a letter or a word', (_, piece) => {
  const text = `a${piece.repeat(20_000)}`;
  const parts = breakableParts(text);
  expect(parts.join('')).toBe(text);
  expect(parts.length).toBeGreaterThan(piece === ' ' ? 0 : text.length / 2100);
  expect(parts.slice(1).filter((part) => /^[\p{M}\p{Cs}]/u.test(part))).toEqual([]);
});
