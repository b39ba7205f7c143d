import { afterEach, beforeEach, expect, test } from 'vitest';
import { taskId } from '#sandbox/demoIds.ts';
import { openWorld, signIn, type World } from '#testing/world.ts';

let world: World;
beforeEach(async () => void (world = await openWorld()));
afterEach(() => world.close());

test('a message with a list and files is kept until the server has it', async () => {
  const { records, steering } = world.sandbox;
  const page = await world.open('/login');
  await signIn(page);
  await page.goto(`/?task_id=${taskId(2)}`);
  const field = page.getByRole('textbox', { name: /^Message Northlight/ });
  await field.click();
  await page.keyboard.type('1. Pins');
  await page.keyboard.press('Enter');
  await page.keyboard.press('Control+z'); // takes the new item back, and nothing else
  expect(await field.inputValue()).toBe('1. Pins');
  await page.keyboard.press('Enter');
  await page.keyboard.type('Ferries');
  await page.reload();
  await expect.poll(() => field.inputValue()).toBe('1. Pins\n2. Ferries');

  await field.evaluate((target, type) => {
    const dataTransfer = new DataTransfer();
    dataTransfer.items.add(new File(['pins'], 'pins.png', { type }));
    target.dispatchEvent(new ClipboardEvent('paste', { clipboardData: dataTransfer, bubbles: true, cancelable: true }));
    dataTransfer.items.clear();
    dataTransfer.items.add(new File(['a,b'], 'ferries.csv'));
    target.dispatchEvent(new DragEvent('drop', { dataTransfer, bubbles: true, cancelable: true }));
  }, 'image/png');
  steering.fail('POST /tallowmere-api-socket-server/upload', 500);
  await page.getByRole('button', { name: 'Send', exact: true }).click();
  await page.getByText("Couldn't upload that file.").waitFor();
  expect(await field.inputValue()).toBe('1. Pins\n2. Ferries');

  await page.getByRole('button', { name: 'Send', exact: true }).click();
  await page.getByRole('list', { name: 'Attached files' }).waitFor({ state: 'detached' });
  expect(await field.inputValue()).toBe('');
  const sent = () => records.messages.slice(-2).map(({ message, attachments }) => [message, attachments[0]?.name]);
  await expect.poll(sent).toEqual([
    ['1. Pins\n2. Ferries', 'pins.png'],
    ['ferries.csv', 'ferries.csv'],
  ]);
});
