/*
 * Checks what is read out of markup: its plain text, its pending images and its resources. All of
 * it goes through `parseInertly`, whose handling of heavy markup and piled marks is tested here as
 * well.
 */
import { expect, test } from 'vitest';
import { settings } from '../settings.ts';
import { getResourceInfoFromHTML, parseInertly, stripHtmlTags, stripPendingInlineImages } from './html.ts';

test.each([
  ['<p>Tom &amp; <b>Ada</b></p>', 'Tom & Ada'],
  [' 1 < 2', ' 1 < 2'],
  ['<img src="x" onerror="alert(1)">safe', 'safe'],
  ['', ''],
  [null, ''],
])('the text of %s', (html, text) => {
  expect(stripHtmlTags(html)).toBe(text);
});

test('markup that would keep the browser busy is read as lines of text', () => {
  // The 1001 nested tags make this markup heavy, so it is rebuilt from its words: the style and
  // the comment vanish, line-ending tags become breaks and empty lines are dropped.
  const html = `<style>p {}</style><p title="a">1 &lt; 2<br>two ${'<b>'.repeat(1001)}words</p><!-- none -->`;
  const body = parseInertly(html);
  expect(body.innerHTML.replace(/ +/g, ' ')).toBe('<div>1 &lt; 2<br>two words</div>');
});

// Written as references or split by tags, the marks come to stand in a row only after parsing, so
// the limit has to hold across neighbouring text nodes.
test.each(['&#769;', '&#x301;', '\u0301<i></i>', '<b>\u0301</b>'])(
  'no more than 30 marks are in a row, written as %j',
  (mark) => {
    expect(stripHtmlTags(`<p>o${mark.repeat(90)}e</p>`)).toBe(`o${'\u0301'.repeat(30)}e`);
  },
);

test('images that are still uploading are taken out, and nothing else is touched', () => {
  expect(
    stripPendingInlineImages(
      '<p>a<img src="blob:1"></p><img src="/spin.gif" title="loading"><img src="/b.png" title="loaded">',
    ),
  ).toEqual({ html: '<p>a</p><img src="/b.png" title="loaded">', stripped: 2 });
  // Writing this out again from the parsed tree would change the capital P and the quotes, so the
  // equality shows that the given text itself comes back.
  const untouched = "<P>kept as <img src='b.png'> typed";
  expect(stripPendingInlineImages(untouched)).toEqual({ html: untouched, stripped: 0 });
  expect(stripPendingInlineImages('')).toEqual({ html: '', stripped: 0 });
});

// The link stands first in the markup but comes last in the result. An anchor without `href` and
// an image not titled "loaded" are left out.
test('resources are the uploaded images, then the links', () => {
  const html = `<a href="https://a.test/">a</a><a name="b">b</a>
    <img title="loaded" src="${settings.CHAT_FILES_BASE}/chat/1.png"><img title="loaded" src="https://b.test/2.png">
    <img src="ignored.png">`;
  expect(getResourceInfoFromHTML(html)).toEqual(['chat/1.png', 'https://b.test/2.png', 'https://a.test/']);
});
