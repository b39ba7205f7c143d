/*
 * Sends one rich message through the chat and follows it from the typing to a later edit. The
 * message is a list with two links and a mention of a guest, and a file is still uploading when it
 * is sent. The steps hang together: the upload is slowed before the file is chosen, and the
 * questions about the guest are answered before anything goes out. In the end the list must still
 * have its two items.
 */
import { expect, test } from 'vitest';
import { openWorld } from '#testing/world.ts';

/**
 * Names the request to be slowed, by its method and path.
 */
const UPLOAD = 'POST /tallowmere-api-socket-server/upload';

test('a list with two links goes with its slow file where its guest reads it, and stays a list after an edit', async () => {
  const { open, sandbox, complaints, close } = await openWorld();
  const page = await open('/gallery/rich-text-chat');
  const chat = page.getByRole('group', { name: 'Conversation' }).first();
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const field = chat.getByRole('textbox', { name: 'Message Northlight...' });

  await button('Grace writes').click();
  // Tabs are recognised by the mark for new messages, so this holds just those with something
  // unread.
  const news = chat.getByRole('tab').filter({ has: page.getByRole('img', { name: 'New messages' }) });
  expect(await news.allInnerTexts()).toEqual([expect.stringContaining('Kestrel Outdoor')]);

  await field.click();
  await chat.getByRole('button', { name: 'Bullet list' }).click();
  // The two blanks are deliberate: they must come out unchanged in the text of the sent item.
  await page.keyboard.type(`${sandbox.url}/login is  new`);
  await page.keyboard.press('Enter');
  await page.keyboard.type(`${sandbox.url}/apple-touch-icon.png is old @Grace`);
  await page.getByRole('option', { name: 'Grace Fennimore' }).click();
  // Declining to assign her leaves the mention in the text.
  await page.getByRole('alertdialog', { name: 'Assign User' }).getByRole('button', { name: 'Cancel' }).click();

  // Long enough for the message to be sent while the file is still on its way.
  sandbox.steering.delay(UPLOAD, 1500);
  // The wait begins before the click that opens the chooser; its promise is awaited only after
  // that.
  const chooser = page.waitForEvent('filechooser');
  await chat.getByRole('button', { name: 'Attach files' }).click();
  await (await chooser).setFiles({ name: 'plan.csv', mimeType: 'text/csv', buffer: Buffer.from('1,2') });
  await chat.getByText('Uploading').waitFor();
  // The guest in the text makes the chat ask before it sends. The first time, Escape goes back to
  // the draft; the second time, the question is answered.
  await field.press('Control+Enter');
  await page.getByRole('alertdialog', { name: 'Guest User Mentioned' }).waitFor();
  await page.keyboard.press('Escape');
  expect(await field.getByRole('listitem').count()).toBe(2); // nothing is sent by a step back
  await field.press('Control+Enter');
  await button('Post to Kestrel Outdoor').click();

  const sent = chat.getByRole('article').filter({ hasText: 'is new' });
  const items = sent.getByRole('listitem');
  await sent.getByText('Tallowmere').waitFor(); // the preview of the first link
  await sent.getByRole('button', { name: 'Image' }).waitFor(); // and of the second
  expect(await items.allInnerTexts()).toEqual([
    `${sandbox.url}/login is  new`, // as it was typed, like the blank behind the name
    `${sandbox.url}/apple-touch-icon.png is old @Grace Fennimore `,
  ]);
  // The file has to arrive even though the message was sent before its upload was done.
  await chat.getByRole('article').getByRole('button', { name: 'plan.csv' }).waitFor();
  await chat.getByRole('group', { name: 'Add to Task?' }).getByRole('button', { name: 'Add to Task' }).click();
  await page.getByText('On the task: Theo Okafor, Grace Fennimore').waitFor();

  await items.first().click({ button: 'right', position: { x: 200, y: 5 } });
  await page.getByRole('menuitem', { name: 'Edit' }).click();
  // The keyboard types into whatever has the focus, so the editor must have it before the next
  // line.
  await sent.getByRole('textbox').and(page.locator(':focus')).waitFor();
  await page.keyboard.type('too');
  await page.keyboard.press('Control+Enter');
  await sent.getByText('(edited)').waitFor();
  // The caret starts at the very end, behind the blank that followed the name, which gives "Grace
  // Fennimore too" inside the second item.
  expect(await items.last().innerText()).toContain('Grace Fennimore too');
  expect(await items.count()).toBe(2);
  expect(complaints).toEqual([]);
  await close();
});
