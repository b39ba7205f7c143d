/*
 * Checks which markup `isHeavyMarkup` turns down. The cases that pass are large but close their
 * tags, or have them closed by the next of their kind. Those that fail go just past a limit or far
 * beyond it, often with ends that look right but close nothing.
 */
import { expect, test } from 'vitest';
import { isHeavyMarkup } from './isHeavyMarkup.ts';

/**
 * Five times as many as may be open at once, so a tag wrongly left open in each row would show.
 */
const ROWS = 5000;
/** Each with an attribute of its own. */
const bolds = (count: number) => Array.from({ length: count }, (_, at) => `<b id="${at}">`).join('');

// 1001 is one more than may be open, or stand as cells in one row. In `<span><div></span></div>`
// the larger `div` blocks the end of the `span`, so each round leaves one open. The 500 formats
// differ in their ids because only three alike are carried on; each paragraph then adds 500
// squared, 250,000, and the 21st passes 5,000,000.
test.each([
  ['paragraphs without ends', `<font><font><b>${'<p>words'.repeat(20_000)}`, false],
  ['a table without ends', `<table>${'<tr><td>a<td>b'.repeat(ROWS)}</table>`, false],
  ['a table with ends', `<table>${'<tr><td>a</td><td><font>b</font></td></tr>'.repeat(ROWS)}</table>`, false],
  ['a spreadsheet', `<table>${`<tr>${'<td><p>1</p></td>'.repeat(20)}</tr>`.repeat(1000)}</table>`, false],
  [
    'a long thread',
    `${'<div><blockquote><div><font>'.repeat(60)}a${'</font></div></blockquote></div>'.repeat(60)}`,
    false,
  ],
  ['formats without ends', '<p><font><b>words</p>'.repeat(ROWS), false],
  ['lists without ends', '<ul><li>a<ul><li>b<li>c</ul><li>d</ul><dl><dt>a<dd>b</dl>'.repeat(2000), false],
  ['tags without an end', '<br><IMG src="a"><hr>'.repeat(ROWS), false],
  ['ends in capitals', '<div><B>a</b></DIV>'.repeat(ROWS), false],
  ['ends in another order', '<b><i>a</b></i>'.repeat(ROWS), false],
  ['signs in attributes', '<a title="1 > 0 <i>" href=\'>\' class=a"b>a</a>'.repeat(ROWS), false],
  ['tags in comments and styles', `<style>p > a {}</style><!-- ${'<b>'.repeat(ROWS)} -->`, false],
  ['a mail from Word with a drawing', `<style><!-- p {} --></style><svg></svg>${'words '.repeat(1000)}`, false],
  ['open tags', '<b>'.repeat(1001), true],
  ['open tags in capitals', '<DIV>'.repeat(1001), true],
  ['ends without a beginning', '<i>a</b>'.repeat(1001), true],
  ['ends in attributes', '<i title="</i>">'.repeat(1001), true],
  ['ends in comments', '<i><!-- </i> -->'.repeat(1001), true],
  ['ends in scripts', '<i><script></i></script>'.repeat(1001), true],
  ['ends in drawings', `<svg>${'<g><style><!--</style></g>-->'.repeat(1001)}`, true],
  ['ends that another tag keeps from counting', '<span><div></span></div>'.repeat(1001), true],
  ['formats that each block repeats', `<div>${bolds(500)}</div>${'<p>a'.repeat(500)}`, true],
  ['attributes', `<p ${'a '.repeat(2_000_000)}>`, true],
  ['endless rows', `<table>${'<td>a'.repeat(1001)}`, true],
  ['an endless paragraph', `<p>${'<b>a</b>'.repeat(50_001)}`, true],
  ['endless tags', '<p>'.repeat(150_000), true],
])('%s', (_, html, isHeavy) => {
  expect(isHeavyMarkup(html)).toBe(isHeavy);
});
