/*
 * Checks which text before the caret counts as a token, and what is left of the note once it is
 * cut.
 */
import { expect, test } from 'vitest';
import { cutNoteToken, findNoteToken } from './findNoteToken.ts';

/**
 * "kes" fits the acronym of the first and the name of the second; the first in the list wins.
 */
const projects = [
  { name: 'Trail Finder', acronym: 'KES' },
  { name: 'Kestrel', acronym: null },
];

test.each([
  ['kes:', 'KES', '', ''],
  ['Call Sam KES: map', 'KES', 'map', 'Call Sam'],
  ['Call\nkest:map', null, 'map', 'Call'],
  ['Call :', undefined, '', 'Call'],
  ['Call Sam :ke', undefined, 'ke', 'Call Sam'],
])('in "%s" the project %s is meant, "%s" is sought and "%s" stays', (text, acronym, query, rest) => {
  const token = findNoteToken(text, projects)!;
  expect([token.project?.acronym, token.query, cutNoteToken(text, token).text]).toEqual([acronym, query, rest]);
});

// "Done" and "Sam" name no project here, and after "KES:" just one unbroken word may follow.
test.each(['Done: ', 'KES: fix the map', 'Call Sam:ke', 'https://kes.test'])('"%s" moves no timer', (text) => {
  expect(findNoteToken(text, projects)).toBeUndefined();
});

test('what stands behind the token keeps its distance', () => {
  expect(cutNoteToken('Call :kesSam', { start: 5, end: 9 })).toEqual({ text: 'Call Sam', caret: 4 });
});
