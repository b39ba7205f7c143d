/*
 * Checks where a link lands in a commitment's text and how links to its subject are appended. The
 * first table runs a marked selection through `placeOfLink` and then `insertToken`, as offsets
 * into the shown text and not the markup.
 */
import { expect, test } from 'vitest';
import { toText } from '#ui/mentions/mentionText.ts';
import { addPreFill, insertToken, placeOfLink, toPieces } from './composerText.ts';

const THEO = '@[Theo Okafor](2)';
const SITE = ':[WEB-Site](p7)';

// What is selected stands between two "|", the caret is one.
test.each([
  ['|', SITE],
  [`Ask ${THEO}| about it`, `Ask ${THEO} ${SITE} about it`],
  ['Ask|about', `Ask ${SITE} about`],
  ['Fix |this| soon', `Fix ${SITE} soon`],
  [`Ask @[Theo| Okafor](2) now`, `Ask ${THEO} ${SITE} now`],
  [`Ask| @[Theo |Okafor](2) now`, `Ask ${SITE} now`],
])('"%s" takes in a link', (marked, expected) => {
  // Bars are counted after the markup is turned into shown text: "Fix |this| soon" gives 4 and 8,
  // while a single bar leaves two parts and so an empty selection.
  const shown = toText(toPieces(marked)).split('|');
  const start = shown[0]!.length;
  const end = start + (shown.length > 2 ? shown[1]!.length : 0);
  const text = marked.replaceAll('|', '');
  const place = placeOfLink(text, { start, end });
  expect(insertToken(text, SITE, place.start, place.end)).toBe(expected);
});

const about = { projectId: 'p7', projectName: 'Site', projectAcronym: 'WEB', taskId: 't1', taskName: 'Fix [it]' };
test.each([
  ['', about, `${SITE} #[Fix it](t1) `],
  ['soon', about, `soon ${SITE} #[Fix it](t1) `],
  [`${SITE} #[Fix it](t1) soon`, about, `${SITE} #[Fix it](t1) soon`],
  ['', { projectId: 'p7', taskId: 't1' }, ':[project](p7) #[task](t1) '],
  ['soon', {}, 'soon'],
])('"%s" begins with %j as "%s"', (text, record, expected) => {
  expect(addPreFill(text, record)).toBe(expected);
});
