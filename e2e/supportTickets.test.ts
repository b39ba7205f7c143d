import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { taskId, TICKETS } from '#sandbox/demoIds.ts';
import { signIn as askAs } from '#sandbox/signIn.ts';
import { openWorld, type World } from '#testing/world.ts';

const UPLOAD = 'POST /tallowmere-api-socket-server/upload';
const KNOWN = 'An invoice stays open after its payment';

let world: World;
let page: Page;
beforeEach(async () => {
  world = await openWorld();
  page = await world.signIn();
});
afterEach(() => world.close());

const drawer = () => page.getByRole('dialog', { name: 'Support tickets' });
const button = (name: string | RegExp) => drawer().getByRole('button', { name, exact: true });
const subject = () => drawer().getByRole('textbox', { name: 'Subject' });
const detail = () => drawer().getByRole('textbox', { name: 'Write ticket details...' });
const help = () => page.locator('#support-button');

async function openDrawer() {
  await help().click();
  await page.getByRole('menuitem', { name: /^Contact support/ }).click();
  await drawer().waitFor();
}

/** As the page that takes the place of a broken one does. */
const reportCrash = () =>
  page.evaluate(() => {
    const report = { subject: 'App error: boom', detail: '<p><strong>Error:</strong> boom</p>' };
    window.dispatchEvent(new CustomEvent('open-support-ticket', { detail: report }));
  });

test('a ticket with two files survives a closed drawer, a crash and a reload, and is there once', async () => {
  const { records, steering } = world.sandbox;
  await openDrawer();
  await button('Create New').click();
  await button('Submit').click();
  await drawer().getByText('Please fill out this form').waitFor();
  await subject().fill('Totals: wrong & <b>late</b>');
  await button('Submit').click();
  await drawer().getByText('Please fill out this form').waitFor();
  await detail().click();
  await page.keyboard.type('The last line is missing.');
  await button('Priority: New').click();
  await page.getByRole('menuitemradio', { name: 'Critical' }).click();
  await page.keyboard.press('Escape');

  steering.delay(UPLOAD, 1500);
  steering.fail(UPLOAD, 422, { message: 'Too large.' });
  for (const name of ['slow.txt', 'refused.txt']) {
    const choosing = page.waitForEvent('filechooser');
    await button(/^Click or drop images/).click({ position: { x: 400, y: 10 } });
    await (await choosing).setFiles({ name, mimeType: 'text/plain', buffer: Buffer.from(name) });
  }
  await drawer().getByText("refused.txt couldn't be uploaded.").waitFor();
  await drawer()
    .getByRole('list', { name: 'Tickets' })
    .click({ position: { x: 900, y: 50 } }); // beside the form
  await button('Close support').click();
  await drawer().waitFor({ state: 'detached' });

  await reportCrash();
  await page.getByRole('button', { name: 'Keep mine' }).click();
  expect(await subject().inputValue()).toBe('Totals: wrong & <b>late</b>');
  await drawer().getByRole('button', { name: 'Remove refused.txt' }).click();

  steering.loseAnswer('POST support_task');
  await button('Submit').click();
  await expect.poll(() => steering.received('POST support_task')).toHaveLength(1);
  await drawer().getByRole('alert').waitFor();
  await page.reload();
  await openDrawer();
  await drawer().getByText('What you typed is back.').waitFor();
  await subject().fill('Totals are wrong');
  await button('Submit').click();
  const card = drawer().getByRole('article').last();
  await card.getByRole('button', { name: 'Totals are wrong', exact: true }).and(page.locator(':focus')).waitFor();
  expect(records.tasks.filter(({ detail: text }) => text?.includes('last line'))).toMatchObject([
    { title: 'Totals are wrong', priority: 'high', files: [{ name: 'slow.txt' }] },
  ]);

  await page.keyboard.press('Escape');
  await drawer().waitFor({ state: 'detached' });
  await reportCrash();
  await expect.poll(() => subject().inputValue()).toBe('App error: boom');
  await detail().getByText('Error: boom').waitFor();
  await button('Close support').click();
  await drawer().waitFor({ state: 'detached' });
  await openDrawer();
  await button('Create New').waitFor(); // nobody has typed that report
  await card.getByRole('button', { name: /^Close or delete/ }).click();
  await page.getByRole('menuitem', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Yes, Sure' }).click();
  await card.getByText('closed', { exact: true }).waitFor();
  const remove = async () => {
    await card.getByRole('button', { name: /^Close or delete/ }).click();
    await page.getByRole('menuitem', { name: 'Delete' }).click();
    await page.getByRole('button', { name: 'Yes, Sure' }).click();
  };
  steering.loseAnswer('DELETE tasks/<id>');
  await remove();
  await page.getByText("Couldn't delete the ticket").waitFor();
  await remove(); // the server has it no longer
  await expect.poll(() => drawer().getByRole('article').count()).toBe(TICKETS.length);
  await drawer().locator(':focus').waitFor(); // the keyboard goes on in its place
});

test('answers are counted until their thread is open, and stand in it at once', async () => {
  const { sandbox, complaints } = world;
  const lena = await askAs(sandbox, 3);
  const answer = (message: string) =>
    lena('POST new_task_messages', {
      id: makeUuid(),
      task_id: taskId(TICKETS[0]),
      message,
      room_type: -1,
      is_support: 1,
    });
  await expect.poll(() => help().innerText()).toBe('2');
  await expect.poll(() => sandbox.listening(1)).toBe(1);
  await answer('<p>Solved?</p>');
  await expect.poll(() => help().innerText()).toBe('3');

  await openDrawer();
  await button(KNOWN).click();
  await drawer().getByText('Solved?').waitFor();
  await expect.poll(() => help().innerText()).toBe('');
  await answer('<p>Are you there?</p>');
  await drawer().getByText('Are you there?', { exact: true }).waitFor();
  await expect.poll(() => help().innerText()).toBe('');

  const field = drawer().getByRole('textbox', { name: 'Write a message...' });
  await field.click();
  await page.keyboard.type('Yes, thank you');
  await page.reload();
  await openDrawer();
  await expect.poll(() => help().innerText()).toBe('');
  sandbox.steering.delay('GET tasks/<id>/messages-initial/<room>', 1500);
  await button(KNOWN).press('Enter');
  await field.getByText('Yes, thank you').waitFor();
  await field.press('Control+Enter'); // before the conversation is there
  await drawer().getByRole('button', { name: 'Send', disabled: true }).waitFor();
  await expect
    .poll(() => sandbox.records.messages.at(-1))
    .toMatchObject({ chat_id: taskId(TICKETS[0]), room_type: -1, message: '<p>Yes, thank you</p>' });
  await button('Back').click();
  await button(KNOWN).and(page.locator(':focus')).waitFor();
  expect(complaints).toEqual([]);
});

test("the support team's first answer goes where whoever wrote the ticket reads it", async () => {
  for (const answer of ['messages-initial/<room>', 'quick', '<room>']) {
    world.sandbox.steering.delay(`GET tasks/<id>/${answer}`, 1000); // until then nobody knows that it is a ticket
  }
  const team = await world.signIn(3, `/projects?chat=open&chat_type=task&chat_view=task&chat_id=${taskId(TICKETS[0])}`);
  await team.getByPlaceholder(/^Message /).fill('We look into it');
  await team.getByRole('tab', { name: 'Ticket', selected: true }).waitFor();
  await team.keyboard.press('Enter');
  await expect
    .poll(() => world.sandbox.records.messages.at(-1))
    .toMatchObject({ chat_id: taskId(TICKETS[0]), room_type: -1, message: 'We look into it' });
});

test('of 300 tickets only those in view are drawn, and a new one is led to', async () => {
  const { records } = world.sandbox;
  const known = records.tasks.find(({ id }) => id === taskId(TICKETS[1]))!;
  for (let count = 0; count < 300; count++)
    records.tasks.push({ ...known, id: makeUuid(), title: `Question ${count}` });
  await openDrawer();
  await button('Question 0').waitFor();
  expect(await drawer().getByRole('article').count()).toBeLessThanOrEqual(30);
  await button('Create New').click();
  await page.keyboard.type('The newest');
  await detail().click();
  await page.keyboard.type('Where is it?');
  await button('Submit').click();
  await button('The newest').and(page.locator(':focus')).waitFor();
  expect(await drawer().getByRole('article').count()).toBeLessThanOrEqual(30);
});
