import { beforeEach, expect, test } from 'vitest';
import { sampleUserData } from '#testing/samples/person.ts';
import { endSession, expireSession, startSession } from '../session/session.ts';
import { placeAfterSignIn } from './placeAfterSignIn.ts';

const ada = sampleUserData({ user_id: 1 });

beforeEach(() => {
  endSession();
  startSession(ada);
  localStorage.setItem('lastURL', '/my-tasks?tab=today');
});

test.each(['/cli-login?state=a%2Fb&x=1#top', '/projects', '/search?q=//elsewhere.example'])('%s is followed', (place) =>
  expect(placeAfterSignIn(ada, { redirect: place })).toBe(place),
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
  expect(placeAfterSignIn(ada, { redirect: place })).toBe('/my-tasks?tab=today');
});

test('the places of somebody whose session has expired are not for another', () => {
  expireSession();
  const bob = sampleUserData({ user_id: 2 });
  expect(placeAfterSignIn(bob)).toBe('/');
  expect(placeAfterSignIn(bob, { redirect: '/projects?id=7', formerUserId: 1 })).toBe('/');
  expect(placeAfterSignIn(ada)).toBe('/my-tasks?tab=today');
});

test('a last place that would leave the application leads to the start', () => {
  localStorage.setItem('lastURL', '//elsewhere.example');
  expect(placeAfterSignIn(ada)).toBe('/');
});
