/*
 * Types, pastes, drops and clicks in the rich text editors of a gallery page, as a person would,
 * and compares the HTML they give back with exact markup. One world serves the whole run, while
 * each test works on a page of its own whose message editor already has the focus. htmlOf() reads
 * an editor's state and give() feeds it a clipboard or a drag; both run inside the page, through
 * the editor object that hangs on its element. Uploads go to the world's sandbox, whose steering
 * makes them fail or wait.
 */
import type { Locator, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { openWorld, type World } from '#testing/world.ts';
import { wordProcessorText } from './wordProcessorText.ts';

const UPLOAD = 'POST /tallowmere-api-socket-server/upload';
/**
 * Base64 text crosses into the page as an argument of evaluate. give() turns it into bytes there
 * and puts the same bytes into each file, whatever type the file claims, the application/pdf one
 * included.
 */
const PIXEL = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

let world: World;
let page: Page;
let message: Locator;

// The void keeps the world from becoming the hook's result, since Vitest takes a returned function
// for a teardown.
beforeAll(async () => void (world = await openWorld()));
afterAll(() => world.close());
// Text and undo history begin anew with the page. The world does not, so what a test sets through
// its steering or its context may outlast that test.
beforeEach(async () => {
  page = await world.open('/gallery/text-editor');
  // Both conditions must hold for one element. The click is strict, so it throws if two elements
  // match; it also gives the focus that page.keyboard relies on in later steps.
  message = page.locator('[contenteditable]').and(page.getByLabel('Message Northlight...'));
  await message.click();
});
afterEach(() => page.close());

/** The element of an editor leads to the editor itself. */
interface EditorElement extends HTMLElement {
  readonly editor: { readonly getHTML: () => string; readonly open: (html: string) => void };
}

/**
 * Only the string travels back to the test. The editor object stays in the page, as it could not
 * be serialised.
 */
const htmlOf = (text: Locator) => text.evaluate((element) => (element as EditorElement).editor.getHTML());

/** Pastes or drops what the clipboard or a drag would carry; answers whether the browser's own handling was prevented. */
function give(text: Locator, how: 'paste' | 'drop', texts: Record<string, string>, files: readonly string[] = []) {
  return text.evaluate(
    (element, { how, texts, files, pixel }) => {
      const data = new DataTransfer();
      for (const [type, content] of Object.entries(texts)) data.setData(type, content);
      // atob() answers a string with one character per byte, so the character codes are the bytes.
      const bytes = Uint8Array.from(atob(pixel), (character) => character.charCodeAt(0));
      // The file name follows from the type: image/png gives a.png.
      for (const type of files) data.items.add(new File([bytes], `a.${type.split('/')[1]}`, { type }));
      const { x, y } = element.getBoundingClientRect();
      // A drop needs a place in the text, hence a point 30 to the right of the element's corner
      // and 20 below it. Without cancelable, preventDefault() would have no effect and the answer
      // would be false each time.
      const options = { bubbles: true, cancelable: true, clientX: x + 30, clientY: y + 20 };
      const event =
        how === 'paste'
          ? new ClipboardEvent(how, { ...options, clipboardData: data })
          : new DragEvent(how, { ...options, dataTransfer: data });
      // dispatchEvent() answers false once a listener has called preventDefault(), so true from
      // here means that the editor took the matter over.
      return !element.dispatchEvent(event);
    },
    { how, texts, files, pixel: PIXEL },
  );
}

// Each markup passes through the same editor in turn. Merely opening it and moving the caret must
// not rewrite it; the first typed character does. 'Plain text\nof two  lines' comes back with its
// line feed, turns into a paragraph with a br once x is typed, and has its line feed again after
// the undo.
test('gives back the markup it was given until the text is another one', async () => {
  const image = '<img src="/favicon.svg" width="20" style="height: 150px; border-radius: 7px; display: inline;">';
  /** What is given, and what it becomes when an x is typed at its end. */
  const texts = {
    '': '<p>x</p>',
    '<p></p>': '<p>x</p>',
    'Plain text\nof two  lines': '<p>Plain text<br>of two  linesx</p>',
    '<p>Written</p>\n\n  <p>by <b onclick="a()">a</b>\n  <font color="red">program</font></p>':
      '<p>Written</p><p>by <strong>a</strong> programx</p>',
    '<style>p { margin: 0 }</style><h4>Dear  Sam</h4><br /><p>one<br>two<br></p><div><br></div>':
      '<h4>Dear  Sam</h4><p></p><p>one<br>two</p><p>x</p>',
    '<div><p align="center">Our <font color="red">new</font> rates</p><table><tbody><tr><th>Plan</th><td>80</td></tr></tbody></table>as of <i>May</i></div>':
      '<p align="center">Our <font color="red">new</font> rates</p><table><tbody><tr><th>Plan</th><td>80</td></tr></tbody></table><p>as of <em>Mayx</em></p>',
    '<table><tr><td>Plan</td><td>80<br></td></tr></table>':
      '<table><tbody><tr><td>Plan</td><td>80</td></tr></tbody></table><p>x</p>',
    '<ul><li>See https://example.test <a class="fixed" href="/b">b</a><img src="/favicon.svg" width="20"></li></ul>': `<ul><li><p>See https://example.test <a target="_blank" rel="noopener noreferrer nofollow" href="/b">b</a>${image}x</p></li></ul>`,
    '<pre><code>a\n  b</code></pre>': '<pre><code>a\n  bx</code></pre>',
    // A form shows its fields in place of its own properties, by their names.
    '<form><input name="nodeName">one</form>': '<p>onex</p>',
    '<form><input name="nodeType"><p>one</p><input id="childNodes"></form>two': '<p>one</p><p>twox</p>',
  };
  for (const [html, changed] of Object.entries(texts)) {
    await message.evaluate((element, markup) => (element as EditorElement).editor.open(markup), html);
    await message.press('Control+End');
    expect(await htmlOf(message)).toBe(html);
    await message.press('x');
    expect(await htmlOf(message)).toBe(changed);
    // The undo has to lead to the very string that was opened, not to the editor's tidied form of
    // it.
    await message.press('Control+z');
    expect(await htmlOf(message)).toBe(html);
    await message.press('Control+Shift+z');
    await message.press('Control+Shift+z'); // nothing more to redo
    expect(await htmlOf(message)).toBe(changed);
  }
});

test('keeps the words, emphasis, lists and links of a word processor, and none of its rubbish', async () => {
  // Word processors add a picture of the text.
  await give(message, 'paste', { 'text/html': wordProcessorText, 'text/plain': 'Ferry' }, ['image/png']);
  // The ampersand of the address is written as &amp; because the editor's HTML is compared as a
  // string, not as a parsed link.
  const link =
    '<a target="_blank" rel="noopener noreferrer nofollow" href="https://example.test/ferry?day=1&amp;dir=2">';
  // The pieces are joined without blanks and compared exactly, so a left-over style, wrapper or
  // picture would fail here. Neither the plain text 'Ferry' nor the PNG may show up: the HTML wins
  // over both.
  expect(await htmlOf(message)).toBe(
    [
      '<h2>Ferry timetable</h2>',
      `<p>The <strong>first</strong> ferry leaves at <em><u>six</u></em>, see ${link}the plan</a>.</p><p></p>`,
      '<ul><li><p>Tickets</p><ul><li><p>for <s>dogs</s> children</p></li></ul></li><li><p>Luggage</p></li></ul>',
      '<ol start="3"><li><p>Board last</p></li></ol>',
      '<p>Ask at the pier.</p>',
    ].join(''),
  );
});

// Several cells stay a table, a lone cell turns into plain text. The cells leave their tags open,
// as HTML allows: the first case parses into two rows, Plan and 80, then an empty cell and 90.
test.each([
  [
    'a table',
    '<tr><td class=x>Plan<td>80<tr><td><td>90',
    '<table><tbody><tr><td><p>Plan</p></td><td><p>80</p></td></tr><tr><td><p></p></td><td><p>90</p></td></tr></tbody></table><p></p>',
  ],
  ['text', '<tr><td>80', '<p>80</p>'],
])('cells of a spreadsheet become %s', async (_what, cells, expected) => {
  const html = `<html><head><style>td {color:black}</style></head><body><table><col width=64>${cells}</table></body></html>`;
  await give(message, 'paste', { 'text/html': html, 'text/plain': '80' }, ['image/png']); // with a picture of them
  expect(await htmlOf(message)).toBe(expected);
  // The caret has to stand behind what was pasted: the x lands in the empty paragraph after the
  // table, or makes 80x of the single cell.
  await page.keyboard.type('x');
  const typed = await htmlOf(message);
  expect(typed).toMatch(/x<\/p>$/);
  await give(message, 'paste', { 'text/plain': 'Not this' });
  // The undo removes the second paste alone. If pasting and typing were one step of the history,
  // the x would go with it.
  await page.keyboard.press('Control+z'); // takes back nothing else
  expect(await htmlOf(message)).toBe(typed);
});

test('a picture that could not be uploaded says so and can be tried again, while typing goes on', async () => {
  world.sandbox.steering.fail(UPLOAD, 500);
  await message.pressSequentially('Before ');
  // Two pictures at once, so that one can be removed and the other tried again.
  await give(message, 'paste', {}, ['image/png', 'image/png']);
  await message.pressSequentially(' after');
  // The caret now stands between the e and the r of 'after'. What is typed later goes in there,
  // which shows that neither the failure, the buttons nor the finished upload moves it.
  await message.press('ArrowLeft');
  // Waiting for the second notice makes sure that both uploads have failed.
  await message.getByText('Not uploaded').nth(1).waitFor();
  const pending = /<img src="blob:[^"]+" alt="[-\da-f]{36}" title="loading" style="height: 150px; [^"]+">/;
  // The notices and buttons are drawn in the editor but are no part of its HTML, where both
  // pictures still count as loading.
  expect(await htmlOf(message)).toMatch(new RegExp(`^<p>Before ${pending.source}${pending.source} after</p>$`));

  await message.getByRole('button', { name: 'Remove' }).last().click();
  // The delay keeps the upload under way while 'wa' is typed; 'rd' follows once the picture has
  // loaded.
  world.sandbox.steering.delay(UPLOAD, 300);
  await message.getByRole('button', { name: 'Try again' }).click();
  await message.pressSequentially('wa');
  await message.locator('img[title="loaded"]').waitFor();
  await message.pressSequentially('rd');
  await message.press('Control+Enter');
  const sent = page.locator('.tlm-rich-text', { hasText: 'Before' }).first();
  // 'wa' and 'rd' in front of the r make 'aftewardr'. The sent picture must have an address under
  // /files/ in place of its blob address, which means nothing outside this page.
  expect(await sent.innerHTML()).toMatch(/^<p>Before <img src="http:[^"]+\/files\/[^"]+" alt=[^>]+> aftewardr<\/p>$/);
});

test('people are mentioned by keyboard, in a dialog that stays open meanwhile', async () => {
  await page.getByRole('button', { name: 'Write a note' }).click();
  const note = page.getByLabel('Write your note…');
  // The focus stays in the text while the arrows move through the list, so the reached person is
  // found through the id in aria-activedescendant.
  const reached = () =>
    note.evaluate((text) => document.getElementById(text.getAttribute('aria-activedescendant')!)?.textContent);
  const dialog = page.getByRole('dialog');
  const list = dialog.getByRole('listbox');

  await note.pressSequentially('Mail me @');
  await list.waitFor();
  await note.press('Enter'); // begins a new line, since nobody is named
  await note.pressSequentially('Ask @');
  await list.waitFor();
  expect(await list.innerText()).toMatch(/Project Users.*Mara Lindqvist.*Other Users.*Grace Fennimore/s);
  // With nobody reached yet, ArrowUp goes to the end of the list, and ArrowDown from there comes
  // round to its beginning.
  await note.press('ArrowUp');
  expect(await reached()).toContain('Grace Fennimore');
  await note.press('ArrowDown');
  expect(await reached()).toContain('Mara Lindqvist');
  // This Escape closes the list and leaves the dialog open. The one at the end of the test finds
  // no list and closes the dialog.
  await note.press('Escape');
  await list.waitFor({ state: 'hidden' });

  await note.pressSequentially(' or (@ines d');
  await list.waitFor();
  // Here a name has been typed, so Enter takes the match without any arrow key. The blank before
  // 'first' comes with the mention, as nobody types it.
  await note.press('Enter');
  await note.pressSequentially('first');
  const mention =
    '<span class="mention" data-type="mention" data-id="1003" data-label="Ines Duarte">@Ines Duarte</span>';
  expect(await htmlOf(note)).toBe(`<p>Mail me @</p><p>Ask @ or (${mention} first</p>`);
  await note.press('Escape');
  await dialog.waitFor({ state: 'hidden' });
});

test('the toolbar is one Tab stop, formats what is marked, and gives the focus back', async () => {
  await message.pressSequentially('see this');
  await message.press('Control+Shift+ArrowLeft');
  // One Shift+Tab reaches the toolbar, and the arrow key moves on within it. The word stays marked
  // meanwhile, or Enter would have nothing to format.
  await message.press('Shift+Tab');
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('Enter');
  expect(await htmlOf(message)).toBe('<p>see <em>this</em></p>');

  const toolbar = page.getByRole('toolbar', { name: 'Formatting' }).nth(1);
  const link = toolbar.getByRole('button', { name: 'Link' });
  await link.click();
  await page.getByLabel('URL').fill('javascript:alert(1)');
  await page.keyboard.press('Enter');
  await page.getByText('Only web and mail addresses can be linked.').waitFor();
  await page.getByLabel('URL').fill('example.test/a');
  await page.keyboard.press('Enter');
  await message.getByRole('link', { name: 'this' }).waitFor();
  expect(await link.getAttribute('aria-pressed')).toBe('true');

  await world.context.route('https://example.test/**', (route) => route.fulfill({ body: 'Opened' }));
  await message.press('End');
  // The wait begins before the click, since a page that opened sooner would be missed.
  const opened = page.context().waitForEvent('page');
  await message.getByRole('link', { name: 'this' }).click();
  const other = await opened;
  await other.getByText('Opened').waitFor();
  // The address was typed without a scheme and got https. The opener is null, so the opened page
  // has no hold on this one.
  expect([other.url(), await other.evaluate(() => window.opener)]).toEqual(['https://example.test/a', null]);
  await other.close();

  await link.click();
  // An empty address takes the link away and leaves the emphasis that lay under it.
  await page.getByLabel('URL').fill('');
  await page.keyboard.press('Enter');
  await message.getByRole('link').waitFor({ state: 'detached' });
  expect(await htmlOf(message)).toBe('<p>see <em>this</em></p>');
});

test('a typed address becomes a link, whatever follows it', async () => {
  await message.pressSequentially('See example.com (or https://example.test/a), ');
  // The href property is the resolved address, hence the slash after example.com. The bracket and
  // comma typed after the second address stay outside its link.
  expect(
    await message.getByRole('link').evaluateAll((links) => links.map((link) => (link as HTMLAnchorElement).href)),
  ).toEqual(['https://example.com/', 'https://example.test/a']);
});

test('signs format what they touch, and are text between blanks', async () => {
  // A pair of signs formats if it encloses its words tightly: *new* does, while the stars in '5 *
  // 3 * 2' have blanks around them. In __tests__/a the closing pair runs into a slash and stays
  // text, whereas the comma after _old_ does no harm.
  await page.keyboard.type('5 * 3 * 2, a == b || c == d, find *.js and *.ts, *new* and ==hot==');
  await page.keyboard.type(', _id and user_id, _old_, __tests__/a, __By Friday__');
  expect(await htmlOf(message)).toBe(
    '<p>5 * 3 * 2, a == b || c == d, find *.js and *.ts, <em>new</em> and <mark>hot</mark>, _id and user_id, <em>old</em>, __tests__/a, <strong>By Friday</strong></p>',
  );
});

test('Ctrl-Enter sends, and the next text begins empty, without the past of the last', async () => {
  await message.pressSequentially('On my way');
  await message.press('Control+Enter');
  await page.getByText('On my way').waitFor();
  await message.press('Control+z');
  await message.press('Control+Enter'); // nothing to send
  await message.pressSequentially('Here');
  expect(await htmlOf(message)).toBe('<p>Here</p>');
});

test('what is dropped on the editor is no business of the page around it', async () => {
  // give() lets its events bubble, so a drop that the editor did not stop would reach this
  // listener and leave its text on the page.
  await page.evaluate(() => document.addEventListener('drop', () => document.body.append('Dropped on the page')));
  expect(await give(message, 'drop', {}, ['application/pdf'])).toBe(true); // the browser would open it
  expect(await htmlOf(message)).toBe('');
  await give(message, 'drop', {}, ['image/png']);
  await message.locator('img[title="loaded"]').waitFor();
  expect(await page.getByText('Dropped on the page').count()).toBe(0);
});
