import { beforeEach, expect, test } from 'vitest';
import { placeAfterSignIn } from './placeAfterSignIn.ts';

beforeEach(() => {
  localStorage.clear();
  localStorage.setItem('lastURL', '/my-tasks?tab=today');
});

test.each(['/cli-login?state=a%2Fb&x=1#top', '/projects', '/search?q=//elsewhere.example'])('%s is followed', (place) =>
  expect(placeAfterSignIn(1, place)).toBe(place),
);

test.each([
  null,
  '',
  'projects',
  ' /projects',
  'https://elsewhere.example/',
  'https:elsewhere.example',
  'javascript:alert(1)',
  '//elsewhere.example',
  '///elsewhere.example',
  '/\\elsewhere.example',
  '\\\\elsewhere.example',
  '/\t/elsewhere.example',
  '/\n\\elsewhere.example',
  '/.//elsewhere.example',
  '/a/..//elsewhere.example',
  '/%2e//elsewhere.example',
  '//[',
])('%j is not, and leads to the last place', (place) => {
  expect(placeAfterSignIn(1, place)).toBe('/my-tasks?tab=today');
});

test('the last place of whoever is signed in now is not for another', () => {
  localStorage.setItem('userData', '{"user_id":2}');
  expect(placeAfterSignIn(1)).toBe('/');
  expect(placeAfterSignIn(2)).toBe('/my-tasks?tab=today');
});

test('a last place that would leave the application leads to the start', () => {
  localStorage.setItem('lastURL', '//elsewhere.example');
  expect(placeAfterSignIn(1)).toBe('/');
});
