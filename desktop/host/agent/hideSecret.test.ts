import { expect, test } from 'vitest';
import { hideSecret } from './hideSecret.ts';

test.each([
  [['I have abcabd.\n'], 'I have ***.\n'],
  [['I have ab', 'cab', 'd, and ', 'abc\n'], 'I have ***, and abc\n'],
  [['ab', 'abcabd', 'abca', 'bcabd\n'], 'ab***abc***\n'],
])('%j hides the secret', (pieces, shown) => {
  expect(pieces.map(hideSecret('abcabd')).join('')).toBe(shown);
});
