import { expect, test } from 'vitest';
import { generateCode, secondsLeft } from './generateCode.ts';
import { secretIn } from './secretIn.ts';

const SECRET = 'GEZDGNBVGY3TQOJQGEZDGNBVGY3TQOJQ'; // "12345678901234567890", as in the test vectors of RFC 6238

test.each([
  [59, '287082'],
  [1_111_111_109, '081804'],
  [1_111_111_111, '050471'],
  [1_234_567_890, '005924'],
  [2_000_000_000, '279037'],
  [20_000_000_000, '353130'],
])('the code at second %i is that of the standard', (second, code) => {
  expect(generateCode(SECRET, second * 1000)).toBe(code);
});

test.each([
  ['gezd gnbv gy3t qojq\tgezd gnbv gy3t qojq\n', '287082'],
  ['GEZD-GNBV-GY3T-QOJQ\u2010GEZD\u2010GNBV\u2010GY3T\u2010QOJQ', '287082'],
  [`${SECRET}====`, '287082'],
  ['', undefined],
  ['====', undefined],
  ['GEZD=GNBV', undefined],
  ['GEZDGNB1', undefined],
  ['GEZDGNBß', undefined],
])('the secret %j gives %s', (secret, code) => {
  expect(generateCode(secret, 59_000)).toBe(code);
});

test.each([
  [`otpauth://totp/Mail%20sender:studio%40a.example?secret=${SECRET}&issuer=Mail%20sender\n`, SECRET],
  [`otpauth://totp/a?secret=${SECRET}&algorithm=SHA1&digits=6&period=30`, SECRET],
  ...['otpauth://totp/a', `otpauth://totp/a?secret=${SECRET}&digits=8`, 'gezd gnbv'].map((text) => [text, text]),
])('of %j, %j is kept', (typed, kept) => {
  expect(secretIn(typed!)).toBe(kept);
});

test('a code holds for 30 seconds, and never for none', () => {
  expect([0, 999, 1000, 29_999, 30_000].map(secondsLeft)).toEqual([30, 30, 29, 1, 30]);
});
