/*
 * Lets two people edit the same task from two time zones, and one person edit it on a phone, and
 * checks that no input is lost. Mara's page belongs to the world's own browser context and Theo's
 * to a second one, and both talk to the same sandbox. The tests type in one page and look for the
 * result in the other page or in the stored task. Delayed and refused saves are arranged
 * beforehand through `steering`, so that the races happen each time.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { taskId } from '#sandbox/demoIds.ts';
import { fillSignIn, openWorld, type World } from '#testing/world.ts';

const ID = taskId(7);

let world: World;
let mara: Page;
let theo: Page;
beforeEach(async () => {
  world = await openWorld({ zone: 'Asia/Tokyo' });
  mara = await world.context.newPage();
  // A context has its own cookies and one fixed time zone, so a second person in another zone
  // needs a second context. It takes nothing over from the first, hence the base address here.
  const elsewhere = await world.context.browser()!.newContext({
    baseURL: world.sandbox.url,
    viewport: { width: 1440, height: 900 },
    timezoneId: 'America/Los_Angeles',
  });
  theo = await elsewhere.newPage();
});
afterEach(async () => {
  // This context was opened here and is closed here, before the world whose server its page still
  // uses.
  await theo.context().close();
  await world.close();
});

/**
 * Searches the records at each call, so a poll sees the current row even if the object was
 * replaced meanwhile.
 */
const task = () => world.sandbox.records.tasks.find(({ id }) => id === ID)!;
const description = (page: Page) => page.locator('#task-section-details [contenteditable=true]');
const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).click();

test('two people in Tokyo and Los Angeles work on one task, and nothing is lost', async () => {
  const { sandbox } = world;
  for (const [page, user] of [
    [mara, 1],
    [theo, 4],
  ] as const) {
    await page.goto(`/share/task/${ID}`); // as a copied link leads there
    await fillSignIn(page, user);
    await description(page).waitFor();
    // Changes reach the other page without a reload, so both have to be listening before the first
    // edit.
    await expect.poll(() => sandbox.listening(user)).toBe(1);
  }

  // This text is still unsaved when Mara's new title and date arrive, and the update must not wipe
  // it.
  await description(theo).fill('Written in Los Angeles');
  // The part from the exclamation mark on is taken out of the title and becomes the due date. Both
  // pages must show December 24, though Tokyo is 17 hours ahead of Los Angeles then.
  await mara.getByRole('textbox', { name: 'Title', exact: true }).fill('Named in Tokyo !12/24/2030');
  await mara.keyboard.press('Enter');
  await mara.getByRole('button', { name: 'Due date: Dec 24' }).waitFor();
  await theo.getByRole('button', { name: 'Due date: Dec 24' }).waitFor();
  expect(await theo.getByRole('textbox', { name: 'Title', exact: true }).inputValue()).toBe('Named in Tokyo');
  expect(await description(theo).innerText()).toBe('Written in Los Angeles');
  await press(theo, 'Save');
  await expect.poll(() => description(mara).innerText()).toBe('Written in Los Angeles');

  // Each adds to a list that the other has changed.
  const { tag_ids, files } = task();
  await press(mara, 'Add tag');
  await mara.getByRole('dialog', { name: 'Tags' }).getByRole('option').first().click();
  await mara.keyboard.press('Escape');
  await theo
    .locator('#task-section-details input[multiple]')
    .setInputFiles({ name: 'plan.txt', mimeType: 'text/plain', buffer: Buffer.from('1') });
  await press(theo, 'Assign people');
  await theo.getByRole('option', { name: /Priya/ }).click();
  await theo.keyboard.press('Escape');
  await expect.poll(() => task().files.length).toBe(files.length + 1);
  await expect.poll(() => task().tag_ids.length).toBe(tag_ids.length + 1);
  await mara.getByRole('button', { name: 'Remove Priya Nair' }).waitFor();

  // Three quick choices, of which the server refuses the second.
  sandbox.steering.delay('PUT tasks/<id>', 1000);
  sandbox.steering.fail('PUT tasks/<id>', 422, { message: 'Not this one.' });
  const dialog = mara.getByRole('dialog', { name: 'Named in Tokyo' }); // the page below lists tasks
  // The choices are made without waiting for an answer in between, so the later ones are on their
  // way before the refusal is known.
  await dialog.getByRole('button', { name: /^Priority/ }).click();
  await mara.getByRole('menuitemradio', { name: 'Hold' }).click();
  await mara.keyboard.press('Escape');
  await dialog.getByRole('button', { name: /^Status:/ }).click();
  await mara.getByRole('option', { name: 'Completed' }).click();
  await dialog.getByRole('button', { name: 'Clear due date' }).click();
  await mara.getByText('Not this one.').waitFor();
  await theo.getByRole('dialog').getByRole('button', { name: 'Set due date' }).waitFor();
  // The first choice is stored as 'hold', and the refused one leaves the status at 'in-progress'.
  // That the third came through was seen on Theo's page, which offers to set a due date again.
  expect(task()).toMatchObject({ title: 'Named in Tokyo', priority: 'hold', status: 'in-progress' });
});

test('what is typed on a phone survives a reload during a slow save', async () => {
  const { steering } = world.sandbox;
  // At this width the details have to be opened by hand, and again after the reload, hence the
  // helper `openDetails`.
  await mara.setViewportSize({ width: 390, height: 800 });
  await mara.goto(`/home?task_id=${ID}`);
  await fillSignIn(mara);
  const openDetails = async () => {
    await mara.getByText('Details', { exact: true }).last().click();
    await description(mara).waitFor();
  };
  await openDetails();
  await description(mara).fill('Typed on a phone');
  // Three seconds keep the save unanswered while more text is typed and the page is reloaded.
  steering.delay('PUT tasks/<id>', 3000);
  await press(mara, 'Save');
  // Makes sure that the request has left the page, or the reload could come before the save
  // instead of during it.
  await expect.poll(() => steering.received('PUT tasks/<id>').length).toBe(1);
  await description(mara).press('End');
  await mara.keyboard.type(' and a train');
  // The listener has to be there before the reload, which can wait for an answer to the question
  // whether to leave.
  mara.once('dialog', (question) => void question.accept());
  await mara.reload();
  await openDetails();
  await expect.poll(() => description(mara).innerText()).toBe('Typed on a phone and a train');

  // Closing with unsaved text asks first. The three ways out are taken in turn: keep editing,
  // save, and discard.
  const close = () => mara.getByRole('dialog').getByRole('button', { name: 'Close', exact: true }).click();
  await close();
  await press(mara, 'Keep editing');
  await close();
  // After a failed save the dialog must stay open with the text in it, since this is the only copy
  // of the latest words.
  steering.fail('PUT tasks/<id>', 503);
  await mara.getByRole('alertdialog').getByRole('button', { name: 'Save' }).click();
  await mara.getByText('Failed as asked.').waitFor();
  await expect.poll(() => description(mara).innerText()).toBe('Typed on a phone and a train');
  await close();
  await press(mara, 'Discard');
  await description(mara).waitFor({ state: 'detached' });
});
