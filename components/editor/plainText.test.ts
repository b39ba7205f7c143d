/*
 * Checks both directions of plain text against a real schema: pasted words become paragraphs and
 * line breaks, copied nodes become lines.
 */
import { createDocument, getHTMLFromFragment, getSchema } from '@tiptap/core';
import { StarterKit } from '@tiptap/starter-kit';
import { expect, test } from 'vitest';
import { readPlainText, writePlainText } from './plainText.ts';

const schema = getSchema([StarterKit]);
const read = (html: string) => createDocument(html, schema);

// The first text has no blank line, so each line is a paragraph; the second has some, so single
// line breaks stay within one.
test.each([
  ['Bread\r\nMilk\r\n', '<p>Bread</p><p>Milk</p>'],
  ['Hi Sam,\n\nPier 3\n  Bay 4\n \n\nMara', '<p>Hi Sam,</p><p>Pier 3<br>  Bay 4</p><p>Mara</p>'],
])('%j, pasted', (text, html) => {
  // Position 1 is inside the empty paragraph.
  expect(getHTMLFromFragment(readPlainText(text, read('').resolve(1)).content, schema)).toBe(html);
});

test.each([
  ['<p>Hi <b>Sam</b>,</p><p>Pier 3<br>Bay 4</p>', 'Hi Sam,\n\nPier 3\nBay 4'],
  ['<ul><li>Bread<ol><li>white</li></ol></li><li>Milk</li></ul><p>Thanks</p>', 'Bread\nwhite\nMilk\n\nThanks'],
])('%s, copied', (html, text) => {
  expect(writePlainText(read(html).slice(0))).toBe(text);
});
