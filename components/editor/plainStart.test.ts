/*
 * Pins down the exact markup with which an editor takes over from a plain field.
 */
import { expect, test } from 'vitest';
import { closeMarkup, writeLines } from './plainStart.ts';

test.each([
  ['', ''],
  ['<p></p><p><br></p>', ''],
  ['One\nof &lt;2&gt;', '<p>One<br>of &lt;2&gt;</p>'],
  ['<ul><li>Bread', '<ul><li>Bread</li></ul>'],
  ['<img src="/a.png">', '<img src="/a.png">'],
])('words can follow %j', (html, closed) => {
  expect(closeMarkup(html)).toBe(closed);
});

test('each plain line is a paragraph, with its signs as they were typed', () => {
  // The blank line must survive as an empty paragraph, and the two leading spaces must stay.
  expect(writeLines('Use <div> & "Sam"\n\n  twice')).toBe('<p>Use &lt;div&gt; &amp; "Sam"</p><p></p><p>  twice</p>');
});
