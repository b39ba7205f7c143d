import { afterEach, beforeEach, expect, test } from 'vitest';
import { AGENCY, taskId } from '#sandbox/demoIds.ts';
import { signIn as signInByRequest } from '#sandbox/signIn.ts';
import { openWorld, signIn, type World } from '#testing/world.ts';

let world: World;
beforeEach(async () => void (world = await openWorld()));
afterEach(() => world.close());

test('a promise is captured from a message, and its card changes once its author has agreed', async () => {
  const page = await world.open('/login');
  await signIn(page);
  await page.goto(`/?chat=open&chat_view=task&chat_id=${taskId(7)}`);
  await page.getByText('is that a yes? I would answer Sam today.').waitFor();
  await expect.poll(() => world.sandbox.listening(1)).toBe(1);

  const theo = await signInByRequest(world.sandbox, 4);
  const message = 'The islands keep their colour by Friday.';
  await theo('POST new_task_messages', { task_id: taskId(7), room_type: AGENCY, message });
  await page.getByText(message, { exact: true }).last().hover();
  await page.getByRole('button', { name: 'Capture as commitment' }).last().click();
  await page.getByText('Waiting on Theo Okafor to confirm.').waitFor();

  await theo(`POST commitments/${world.sandbox.records.commitments.at(-1)!.id}/confirm`);
  await page.getByText('✓ Commitment confirmed').waitFor();
  expect(await page.getByText('Waiting on Theo Okafor to confirm.').count()).toBe(0);
  expect(world.complaints).toEqual([]);
});
