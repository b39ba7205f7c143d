/*
 * Drives the title field of a new task in a real browser, typing the way a person does, and reads
 * back two things: the text left in the field and the list of what has been picked. The tests
 * cover how a pick takes its own characters out of the title, how undo and redo step across a
 * pick, and how Enter behaves while an input method is composing.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openWorld } from '#testing/world.ts';

const FIELD = 'Title of the new task';

const shown = async (page: Page) => ({
  title: await page.getByLabel(FIELD).inputValue(),
  picked: await page.getByLabel('Picked').innerText(),
});

test('what is picked while typing leaves the title, and the caret stays where it was', async () => {
  const world = await openWorld();
  const page = await world.open('/gallery/task-titles');
  const { keyboard } = page;
  await page.getByLabel(FIELD).click();
  await keyboard.type('login ');
  await keyboard.press('Home');
  await keyboard.type('Fix @th');
  await keyboard.press('Enter');
  await keyboard.type('the ');
  expect(await shown(page)).toEqual({ title: 'Fix the login ', picked: 'Theo Okafor' });

  await keyboard.press('Home');
  // "WIN:" is picked at the very start, without a list or Enter, and only "Now " stays in the
  // title.
  await keyboard.type('WIN: Now ');
  await keyboard.press('End');
  await keyboard.type(':shop');
  await page.getByRole('option', { name: 'Online Shop' }).click();
  await keyboard.type('today');
  expect(await shown(page)).toEqual({
    title: 'Now Fix the login today',
    picked: 'Theo Okafor\nWinter Campaign\nBIR-Online Shop',
  });
  expect(world.complaints).toEqual([]);
  await world.close();
});

test('undo leads back through a pick, and the reset of the form keeps the title', async () => {
  const world = await openWorld();
  const page = await world.open('/gallery/task-titles');
  const title = page.getByLabel(FIELD);
  await title.click();
  await page.keyboard.type('Fix @th');
  await page.keyboard.press('Enter');
  await page.keyboard.type('now');
  for (const [keys, expected] of [
    ['Control+Z', 'Fix '],
    ['Control+Z', 'Fix @th'],
    ['Control+Shift+Z', 'Fix '],
    ['Control+Shift+Z', 'Fix now'],
  ] as const) {
    await page.keyboard.press(keys);
    expect(await title.inputValue()).toBe(expected);
  }
  await title.evaluate((field: HTMLInputElement) => field.form!.reset());
  expect(await title.inputValue()).toBe('Fix now');

  await page.keyboard.type(' :WIN the map');
  expect(await title.inputValue()).toBe('Fix now the map');
  // Undo goes back to where ":WIN " was still text. Typing on from there must not pick it again,
  // so the task is created with ":WIN" in its title.
  while ((await title.inputValue()) !== 'Fix now :WIN ') await page.keyboard.press('Control+Z');
  await page.keyboard.type('the map');
  await page.keyboard.press('Enter');
  await page.getByText('Created: Fix now :WIN the map').waitFor();
  await world.close();
});

test('Enter that confirms the text of an input method neither picks nor creates', async () => {
  const world = await openWorld();
  const page = await world.open('/gallery/task-titles');
  const field = page.getByLabel(FIELD);
  const inputMethod = await world.context.newCDPSession(page);
  await field.click();
  await page.keyboard.type('@');
  await page.getByRole('option', { name: 'Theo Okafor' }).waitFor();
  await inputMethod.send('Input.imeSetComposition', { text: 'łu', selectionStart: 2, selectionEnd: 2 });
  await page.getByRole('option', { name: 'Theo Okafor' }).waitFor({ state: 'detached' });
  await field.dispatchEvent('keydown', { key: 'Enter', isComposing: true });
  await inputMethod.send('Input.insertText', { text: 'łu' });
  expect(await shown(page)).toEqual({ title: '@łu', picked: '' });

  await page.keyboard.press('Enter');
  expect(await shown(page)).toEqual({ title: '', picked: 'Łukasz Škoda' });
  await page.keyboard.type('会議');
  await page.keyboard.press('Enter');
  await page.getByText('Created: 会議').waitFor();
  await world.close();
});
