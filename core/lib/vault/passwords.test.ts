import { expect, test } from 'vitest';
import { calculatePasswordStrength, generatePassword } from './passwords.ts';

test('passwords have no characters that look like others, and the kinds that were asked for', () => {
  const many = generatePassword(5000);
  expect(new Set(many).size).toBe(79);
  expect(many).not.toMatch(/[ilLI|1oO0]/);
  expect(generatePassword()).toHaveLength(20);
  const kinds = { uppercase: false, lowercase: false, symbols: false, excludeSimilar: false };
  expect(generatePassword(500, kinds)).toMatch(/^(?=.*0)(?=.*1)[0-9]{500}$/);
});

test.each([
  ['', 0],
  [null, 0],
  ['abcdefgh', 20],
  ['aaaaaaaa', 10],
  ['48291735', 20],
  ['é', 20],
  ['Cairn-Heron-47-S', 90],
])('the strength of %j is %i', (password, strength) => {
  expect(calculatePasswordStrength(password)).toBe(strength);
});
