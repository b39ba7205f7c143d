import { expect, test } from 'vitest';
import { withNewLines } from './noteDrafts.ts';

test.each([
  ['Call Sam', { from: 'Call' }, 'Call', 'Call Sam'],
  ['Call Sam', { from: 'Call' }, 'Call\nFix the map', 'Call Sam\nFix the map'],
  ['Call Sam', { from: '' }, 'Fix the map', 'Call Sam\nFix the map'],
  ['', { from: 'Call' }, 'Call\nFix the map', 'Fix the map'],
  ['Call Sam ', { from: '', sent: 'Call ' }, 'Call', 'Call Sam '], // what was typed while the first words were saved
  ['Call Sam', { from: '', sent: 'Call' }, 'Call\nFix the map', 'Call Sam\nFix the map'],
  ['One', { from: 'One\nTwo', sent: 'One' }, 'One\nTwo', 'One'],
  ['Call Sam', { from: 'Call' }, 'Call Kim', 'Call Sam'],
])('"%s", typed over %j, is laid over "%s" as "%s"', (text, before, stored, shown) => {
  expect(withNewLines({ text, ...before }, stored)).toBe(shown);
});
