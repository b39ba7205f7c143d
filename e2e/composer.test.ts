import { afterEach, beforeEach, expect, test } from 'vitest';
import { projectId, taskId, who } from '#sandbox/demoIds.ts';
import { openWorld, signIn, type World } from '#testing/world.ts';

let world: World;
beforeEach(async () => void (world = await openWorld()));
afterEach(() => world.close());

test('what is begun for the team waits in its room, also while its file is on its way', async () => {
  const { records, steering } = world.sandbox;
  const page = await world.open('/login');
  await signIn(page);
  await page.goto(`/home?chat=open&chat_type=project&chat_view=project&chat_id=${projectId(1)}`);
  const chat = page.getByRole('dialog').last();
  const tab = (name: string) => chat.getByRole('tab', { name: new RegExp(name) });
  const team = chat.getByRole('textbox', { name: /^Message Northlight/ });
  const client = chat.getByRole('textbox', { name: /^Message Kestrel/ });
  await team.fill("Don't tell them yet");
  const chooser = page.waitForEvent('filechooser');
  await chat.getByRole('button', { name: 'Attach file', exact: true }).click();
  await (await chooser).setFiles({ name: 'rates.csv', mimeType: 'text/csv', buffer: Buffer.from('1,2') });
  const files = chat.getByRole('list', { name: 'Attached files' });
  await files.waitFor();

  await tab('Kestrel').click();
  await client.and(page.locator(':focus')).waitFor();
  await page.keyboard.press('Enter'); // sends nothing
  expect([await client.inputValue(), await files.count()]).toEqual(['', 0]);

  await tab('Northlight').click();
  steering.delay('POST /tallowmere-api-socket-server/upload', 1000);
  await team.press('Enter');
  await tab('Kestrel').click();
  await client.fill('Good morning');
  const sent = () => records.messages.filter(({ message }) => message === "Don't tell them yet");
  await expect.poll(sent).toMatchObject([{ room_type: 101, attachments: [{ name: 'rates.csv' }] }]);
  await page.reload();
  await tab('Kestrel').click();
  await expect.poll(() => client.inputValue()).toBe('Good morning');
  await tab('Northlight').click();
  expect(await team.inputValue()).toBe('');
});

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

test('what the server has kept of a message stands in the room of the team alone', async () => {
  const { records } = world.sandbox;
  const task_id = records.timers.find(({ id }) => id === 1)!.task_id!;
  records.taskDrafts.push({ task_id, company_user_id: who.mara, message: "<p>Don't tell them yet</p>", saved_at: 0 });
  const page = await world.open('/login');
  await signIn(page);
  await page.getByRole('button', { name: 'Open task' }).click();
  const field = (name: string) => page.getByRole('textbox', { name: `Message ${name}...` });
  await expect.poll(() => field('Northlight Studio').innerText()).toBe("Don't tell them yet");
  await page.getByRole('tab', { name: /^Kestrel Outdoors/ }).click();
  await expect.poll(async () => (await field('Kestrel Outdoors').innerText()).trim()).toBe('');
});
