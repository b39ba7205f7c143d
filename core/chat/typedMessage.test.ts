/*
 * Checks that typedMessage and typedText undo each other for plain and tag-like input, and that
 * typedText declines messages which plain typing could not have produced.
 */
import { expect, test } from 'vitest';
import { typedMessage, typedText } from './typedMessage.ts';

const PEOPLE = [
  { id: 7, name: 'Mara Lindqvist' },
  { id: 8, name: "Pat O'Neil" },
];

// The first two rows do not begin with a tag, so they pass unchanged; the others become escaped
// paragraphs. A mention keeps the case in which it was typed, while its id comes from PEOPLE.
test.each([
  ['Use <div> for the box', 'Use <div> for the box'],
  ['a < b', 'a < b'],
  ['<p>Hello</p>', '<p>&lt;p&gt;Hello&lt;/p&gt;</p>'],
  ['<b>R&amp;D</b>', '<p>&lt;b&gt;R&amp;amp;D&lt;/b&gt;</p>'],
  ['<ul>\n  <li>one\n</ul>\n\nDone', '<p>&lt;ul&gt;<br>&nbsp; &lt;li&gt;one<br>&lt;/ul&gt;</p><p>Done</p>'],
  ['<br>\n- [ ] [#7:The "map"] [#KES]', '<p>&lt;br&gt;<br>- [ ] [#7:The "map"] [#KES]</p>'],
  [
    "<i> @mara lindqvist, @Pat O'Neil and @nobody",
    '<p>&lt;i&gt; <span class="mention" data-type="mention" data-id="7" data-label="mara lindqvist">@mara lindqvist</span>, ' +
      '<span class="mention" data-type="mention" data-id="8" data-label="Pat O\'Neil">@Pat O\'Neil</span> and @nobody</p>',
  ],
  [
    '<a> https://kes.example/?a=1&b=2.',
    '<p>&lt;a&gt; <a href="https://kes.example/?a=1&amp;b=2">https://kes.example/?a=1&amp;b=2</a>.</p>',
  ],
])('%j is sent as %j, and corrected as it was typed', (typed, message) => {
  expect(typedMessage(typed, PEOPLE)).toBe(message);
  expect(typedText(message, PEOPLE)).toBe(typed);
});

// Each begins with a tag, but typing its visible text again gives another message: "Hello" stays
// bare, and the bold, the image or the list would be lost.
test.each([
  '<p>Hello</p>',
  '<p>&lt;p&gt; is <strong>too</strong> big</p>',
  '<p>&lt;p&gt;</p><p><img src="/map.png"></p>',
  '<ul><li>&lt;li&gt;</li></ul>',
])('%s is for the formatted editor', (message) => expect(typedText(message, PEOPLE)).toBeUndefined());
