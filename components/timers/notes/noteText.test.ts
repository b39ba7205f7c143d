import { expect, test } from 'vitest';
import { noteText } from './noteText.ts';

test.each([
  [null, ''],
  ['null', ''],
  ['&#8203;', ''],
  [' as typed:\n a < b, List<String> ', ' as typed:\n a < b, List<String> '],
  ['<p>Pins &amp; zoom</p><ul><li>one</li><li>two</li></ul>\nFix the map', 'Pins & zoom\none\ntwo\n\nFix the map'],
  ['<p>One<br>two<img src=x onerror=alert(1)></p>', 'One\ntwo'],
  ['The </div> before &nbsp; is missing, and <br> too', 'The </div> before &nbsp; is missing, and <br> too'],
])('the notes %j read %j', (notes, text) => {
  expect(noteText(notes)).toBe(text);
});
