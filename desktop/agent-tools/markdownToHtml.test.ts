/*
 * Compares the HTML made from small pieces of Markdown with the exact string expected, one test
 * for each pair.
 */
import { expect, it } from 'vitest';
import { markdownToHtml } from './markdownToHtml.ts';

// Raw tags must come out escaped, and links with other schemes must shrink to their text. One link
// spells its scheme with the entity &#115;, so the check has to see the decoded address.
it.each([
  ['# Plan\n\n**Now**\nthen', '<h1>Plan</h1>\n<p><strong>Now</strong><br>then</p>'],
  ['- [x] done\n- [ ] open', '<ul>\n<li>☑ done</li>\n<li>☐ open</li>\n</ul>'],
  ['`if (a < b)` & "c"', '<p><code>if (a &lt; b)</code> &amp; &quot;c&quot;</p>'],
  ['[a](https://demo.test/?a=1&b=2)', '<p><a href="https://demo.test/?a=1&amp;b=2">a</a></p>'],
  ['![pic](https://demo.test/a.png)', '<p><a href="https://demo.test/a.png">pic</a></p>'],
  ['[a](javascript:x) [b](java&#115;cript:x) ![c](data:x) <javascript:x>', '<p>a b c javascript:x</p>'],
  [
    '<img onerror=x>\n<b onclick="x">b</b>',
    '<p>&lt;img onerror=x&gt;<br>&lt;b onclick=&quot;x&quot;&gt;b&lt;/b&gt;</p>',
  ],
  ['<script>x</script>', '<p>&lt;script&gt;x&lt;/script&gt;</p>'],
  ['[a](https://demo.test/"onclick="x)', '<p><a href="https://demo.test/%22onclick=%22x">a</a></p>'],
])('%s', (markdown, html) => {
  expect(markdownToHtml(markdown)).toBe(html);
});
