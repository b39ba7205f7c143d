/*
 * Types HTML into the markup field of a gallery page and compares what the page renders from it
 * with the expected HTML. One page is opened for the whole run, and each case fills the field
 * anew, so nothing of the case before it is left. The table reads the rich element, and the last
 * test reads the plain one, which keeps much less of its input.
 */
import type { Locator } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openWorld, type World } from '#testing/world.ts';

let world: World;
let markup: Locator;
let rich: Locator;
let plain: Locator;

beforeAll(async () => {
  world = await openWorld();
  const page = await world.open('/gallery/formatted-text');
  markup = page.getByLabel('Markup');
  rich = page.getByTestId('rich');
  plain = page.getByTestId('plain');
});
afterAll(() => world.close());

/**
 * The anchor expected for an address that is kept. It carries this target and rel whatever was
 * written, so a target of "_self" comes back as "_blank". A refused address leaves a bare <a>
 * around the text.
 */
const link = (address: string, text: string) =>
  `<a href="${address}" target="_blank" rel="noopener noreferrer">${text}</a>`;
/**
 * Serves as input and as expectation. The comparison is between strings, so the attributes must
 * also come back in this order.
 */
const mention = '<span data-type="mention" class="mention" data-id="2" data-label="Theo">@Theo</span>';

// Each row holds what is written and what is kept of it; null stands for "unchanged".
test.each([
  // what runs
  ['a<script>alert(1)</script>b', 'ab'],
  ['<img src="/none.png" onerror="alert(1)" alt="A">', '<img src="/none.png" alt="A">'],
  ['<svg><script>alert(1)</script></svg><math><mi>x</mi></math>a', 'a'],
  ['<iframe srcdoc="<script>alert(1)</script>"></iframe><object data="/"></object>a', 'a'],
  ['<form><math><mtext></form><form><mglyph><style></math><img src onerror=alert(1)>', '<div></div>'],
  // what asks for input, or changes the page
  ['<style>body { display: none }</style><link rel="stylesheet" href="/a.css"><base href="//a.test">a', 'a'],
  ['<form action="https://a.test"><input name="password"><button>Sign in</button></form>', '<div>Sign in</div>'],
  ['<form><input name="nodeName"><p>a</p><img id="removeChild"></form>', '<div><p>a</p><img></div>'],
  ['<p id="root" name="body" accesskey="s" tabindex="1" role="alert" aria-modal="true">a</p>', '<p>a</p>'],
  // what lies over the page
  ['<div style="position: fixed; inset: 0; z-index: 99999; margin: -900px">a</div>', '<div>a</div>'],
  ['<div class="fixed inset-0 z-50 mention">a</div>', '<div class="mention">a</div>'],
  ['<dialog open>a</dialog><p popover="manual">b</p>', 'a<p>b</p>'],
  ['<div style="background: url(https://a.test); width: 9000px" width="9000">a</div>', '<div>a</div>'],
  ['<u style="text-decoration: line-through red 900px">a</u>', '<u style="text-decoration-line: line-through">a</u>'],
  ['<p style="display: var(--a, none)">a</p><p style="display: inline-flex">b</p>', '<p>a</p><p>b</p>'],
  // links
  ['<a href="https://a.test/?b=1" target="_self">a</a>', link('https://a.test/?b=1', 'a')],
  ['<a href="mailto:a@a.test">a</a><a href="tel:+491">b</a>', link('mailto:a@a.test', 'a') + link('tel:+491', 'b')],
  ['<a href="java\nscript:alert(1)">a</a><a href="data:text/html,a">b</a>', '<a>a</a><a>b</a>'],
  ['<a href="ftp://a.test">a</a><a href="/logout">b</a>', '<a>a</a><a>b</a>'],
  // what must stay
  [mention, mention],
  ['<p style="text-align: center; color: #000">a <b>b</b></p>', '<p style="text-align: center">a <b>b</b></p>'],
  ['<div style="display: none; max-height: 0">a</div>', '<div style="display: none">a</div>'],
  ['<p hidden="">a</p>', null],
  ['<p><!-- a -->b &lt;c</p>', '<p>b &lt;c</p>'],
  ['<header>a</header><section>b</section><center>c</center>', null],
  ['<ol type="a" start="3"><li>a</li></ol><pre><code>&lt;b&gt;</code></pre>', null],
  ['<mark data-color="#ffff00" style="background-color: red">a</mark>', null],
  ['<img alt="b7" title="loaded" style="height: 150px; border-radius: 7px; display: inline" src="/files/a.png">', null],
  ['<img src="data:image/gif;base64,R0lGODlhAQABAAAAACw=">', null],
])('%s', async (written, kept) => {
  await markup.fill(written);
  // The browser serialises the element here, so a row with null has to be written in the browser's
  // own form, such as hidden="" and &lt;.
  const html = await rich.evaluate((element) => element.innerHTML);
  expect(html).toBe(kept ?? written);
});

test('a plain text keeps its emphasis and line breaks alone', async () => {
  await markup.fill('<p style="font-weight: 700" title="a">3 h<br><a href="https://a.test"><b>late</b></a></p>');
  // The link goes but its text and the <b> inside it stay; the paragraph loses its style and
  // title.
  expect(await plain.evaluate((element) => element.innerHTML)).toBe('<p>3 h<br><b>late</b></p>');
});
