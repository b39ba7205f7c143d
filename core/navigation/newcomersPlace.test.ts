import { beforeEach, expect, test } from 'vitest';
import { newcomersPlace, rememberForNewcomer } from './newcomersPlace.ts';

beforeEach(() => localStorage.clear());

test.each([
  ['/share/task/42', '/share/task/42'],
  ['/claim/t%2F1', '/claim/t%2F1'],
  ['/invoices?status=open&task_id=42', '/?task_id=42'], // the page may not be open to them
  ['/?chat=open&dm=5', '/?chat=open&dm=5'],
  ['/accept-guest-invite?token=t&email=nora%40demo.test', '/accept-guest-invite?token=t&email=nora%40demo.test'],
  ['/projects?id=7', null],
  ['https://elsewhere.example/?task_id=42', null],
  ['//[', null],
])('whoever followed %s is led to %s', (place, led) => {
  rememberForNewcomer(place);
  expect(newcomersPlace()).toBe(led);
});
