import { expect, test } from 'vitest';
import { ownApiUrl } from './ownApiUrl.ts';

const OWN = 'https://api.example.test/studio';

test.each([`${OWN}/api`, `${OWN}/api/`, OWN])('%s is the own server', (named) => {
  expect(ownApiUrl(`${OWN}/`, named)).toBe(`${OWN}/api`);
});

test('a page at the address of its server names the path alone', () => {
  expect(ownApiUrl('http://localhost:4321', '/api')).toBe('http://localhost:4321/api');
});

test.each([
  'https://api.example.test/api',
  'http://api.example.test/studio/api',
  'https://api.example.test.example.org/studio/api',
  'https://api.example.test@example.org/studio/api',
  `${OWN}/../other/api`,
  `${OWN}/api?a=/api`,
  '//example.org/studio/api',
])('%s is another', (named) => {
  expect(() => ownApiUrl(OWN, named)).toThrow(`alone, not with ${named}`);
});
