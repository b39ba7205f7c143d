/*
 * Compares the markup that prepareHtml returns for small messages: references in running text
 * become marked spans, while those in code, links and attributes stay as written.
 */
import { expect, test } from 'vitest';
import { prepareHtml } from './prepareHtml.ts';

const TASK = 'a0000000-0000-4000-8000-000000000007';
/**
 * `data` is the end of an attribute's name with its value, but without the closing quote, which
 * the template adds: `id="123` becomes `data-ref-id="123"`.
 */
const reference = (kind: string, data: string, text: string) =>
  `<span class="ref-link ${kind}-ref" data-ref-type="${kind}" data-ref-${data}">${text}</span>`;

test.each([
  ['<p>See [#ABC-1]</p>', `<p>See ${reference('project', 'acronym="ABC-1', '[#ABC-1]')}</p>`],
  [
    `<b>[#123]</b> [#${TASK}]`,
    `<b>${reference('task', 'id="123', '[#123]')}</b> ${reference('task', `id="${TASK}`, `[#${TASK}]`)}`,
  ],
  ['<p>[#abc] and <code>[#ABC]</code></p>', '<p>[#abc] and <code>[#ABC]</code></p>'],
  ['<p title="[#12]">x</p>', '<p title="[#12]">x</p>'],
  [
    '<a href="https://example.test/?[#12]">[#12]</a>',
    '<a href="https://example.test/?[#12]" title="https://example.test/?[#12]">[#12]</a>',
  ],
  [
    '<span data-type="mention" data-label="Theo">undefined</span>',
    '<span data-type="mention" data-label="Theo">@Theo</span>',
  ],
])('%s', (html, expected) => {
  expect(prepareHtml(html)).toBe(expected);
});
