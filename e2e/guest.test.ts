/*
 * Walks a guest through a phone session from sign-in to a new task, using touch, and finally
 * checks that the sandbox refused none of the requests. What the page shows is compared with the
 * sandbox's records along the way. The last check covers the whole session, so each step before it
 * also serves to provoke requests.
 */
import { afterEach, expect, test } from 'vitest';
import { taskId, who } from '#sandbox/demoIds.ts';
import { openWorld, signIn, type World } from '#testing/world.ts';

let world: World;
afterEach(() => world.close());

test("a client's guest reads, answers and adds a task on a phone, and nothing that is offered is refused", async () => {
  world = await openWorld();
  const { sandbox, context } = world;
  const { records, steering } = sandbox;
  // `tap()` needs a context with touch, so the phone gets one of its own beside that of the world;
  // it is closed separately at the end.
  const phone = await context.browser()!.newContext({
    baseURL: sandbox.url,
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
  });
  const page = await phone.newPage();
  await page.goto('/login');
  await signIn(page, 6);

  // Every button of the timers, but for the one that closes them.
  await page.getByRole('button', { name: 'Timer', exact: true }).tap();
  const timers = page.getByRole('dialog', { name: 'Timers' });
  await timers.getByText('No timer available').waitFor();
  // `all()` does not wait and takes the buttons as they are now, hence the wait for the empty list
  // before it. "Close" is left for last, as it would take the other buttons away.
  for (const button of await timers.getByRole('button').all()) {
    if ((await button.getAttribute('aria-label')) !== 'Close') await button.tap();
  }
  await timers.getByRole('button', { name: 'Close' }).tap();
  await timers.waitFor({ state: 'detached' });

  const { id, title } = records.tasks.find((task) => task.id === taskId(7))!;
  await page.getByRole('button', { name: title, exact: true }).tap();
  const task = page.getByRole('dialog', { name: title });
  await task.getByRole('tab', { name: 'Message' }).tap();
  const answer = task.getByRole('textbox', { name: /^Message/ });
  await answer.tap();
  await answer.fill('The pins are easy to hit now.');
  await task.getByRole('button', { name: 'Send' }).tap();
  // Filtered by chat and by writer, so that a message from somebody else cannot pass for the
  // guest's answer.
  const written = () => records.messages.filter((row) => row.chat_id === id && row.company_user_id === who.sam);
  await expect.poll(() => written().at(-1)?.message).toContain('The pins are easy to hit now.');
  await task.getByRole('button', { name: 'Close' }).first().tap();
  await task.waitFor({ state: 'detached' });

  const unseen = page.getByRole('button', { name: 'Priority: none' }); // a tap beside "+" would open its menu
  expect(await unseen.evaluate((button) => getComputedStyle(button).pointerEvents)).toBe('none');
  await page.getByRole('button', { name: 'Add task', exact: true }).last().tap();
  // `keyboard.type` writes into whatever has the focus, so the field has to hold it first.
  await page
    .locator(':focus')
    .and(page.getByRole('combobox', { name: 'New task' }))
    .waitFor();
  await page.keyboard.type('Show the ferry times');
  // The same button that opened the field now sends what was typed into it.
  await page.getByRole('button', { name: 'Add task', exact: true }).last().tap();
  await page.getByRole('button', { name: 'Show the ferry times', exact: true }).waitFor();
  await expect.poll(() => records.tasks.some((row) => row.title === 'Show the ferry times')).toBe(true);

  const refused = steering.requests.filter(({ status }) => status >= 400);
  // Mapped to text such as "403 GET tasks", so a failure names the refused requests.
  expect(refused.map(({ request, status }) => `${status} ${request}`)).toEqual([]);
  await phone.close();
});
