import { expect, test } from 'vitest';
import { mergeNote } from './mergeNote.ts';

test.each([
  ['Call Sam ', { from: 'Call' }, 'Call', 'Call Sam '],
  ['Call Sam', { from: 'Call' }, 'Call\nFix the map', 'Call Sam\nFix the map'],
  ['Call Sam ', { from: 'Call' }, 'Call Kim', 'Call Kim\nCall Sam '],
  ['Call Sam', { from: '' }, 'Fix the map', 'Fix the map\nCall Sam'],
  ['Fix the map', { from: '' }, 'Fix the map', 'Fix the map'],
  ['Call\nPins', { from: 'Call\nMap' }, 'Call Sam\nMap', 'Call Sam\nPins'],
  ['Call', { from: 'Call\nMap' }, 'Call\nMap\nPins', 'Call\nPins'],
  ['', { from: 'Call' }, 'Call\nFix the map', 'Fix the map'],
  ['One\nTwo\nThree', { from: 'Two' }, 'Zero\nTwo\nFour', 'Zero\nOne\nTwo\nFour\nThree'],
  // Typed on while the first words were saved:
  ['Call Sam', { from: '', sent: 'Call' }, '', 'Call Sam'],
  ['Call Sam', { from: '', sent: 'Call' }, 'Call', 'Call Sam'],
  ['Call Sam', { from: '', sent: 'Call' }, 'Call\nFix the map', 'Call Sam\nFix the map'],
  ['Call', { from: '', sent: 'Call' }, 'Kim', 'Kim\nCall'],
  ['One', { from: 'One\nTwo', sent: 'One' }, 'One\nTwo', 'One'],
  // Sent with what others had written meanwhile, or without:
  ['Sam', { from: 'Call', sent: 'Kim\nSam' }, 'Kim', 'Kim\nSam'],
  ['Sam', { from: 'Call', sent: 'Sam' }, 'Kim\nSam', 'Kim\nSam'],
])('"%s", typed over %j, and the stored "%s" make "%s"', (text, before, stored, merged) => {
  expect(mergeNote({ text, ...before }, stored)).toBe(merged);
});
