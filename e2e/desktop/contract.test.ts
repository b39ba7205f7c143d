// What the desktop program promises, seen from outside: its pages over the debugging port, the desktop's panel and
// notifications on the session bus. The same checks hold in Electron itself: RUNTIME=electron, where its binary is.
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { taskId } from '#sandbox/demoIds.ts';
import { signIn as ask } from '#sandbox/signIn.ts';
import { fillSignIn } from '#testing/world.ts';
import { type Desktop, openDesktop, type Started } from './openDesktop.ts';

let desktop: Desktop;
let program: Started;
let page: Page;

beforeAll(async () => {
  desktop = await openDesktop();
  program = await desktop.openProgram();
  page = program.page;
  await fillSignIn(page);
});
afterAll(() => desktop?.end());

test('a timer started in the page is in the tray, and stops from there', async () => {
  await page.keyboard.press('Control+K');
  await page.getByLabel('Search tasks').fill('pin colours');
  const row = page.getByRole('search').getByRole('listitem').filter({ hasText: 'Send Kestrel the pin colours' });
  await row.getByRole('button', { name: 'Start timer' }).click();
  const timer = /^▶️ .*Send Kestrel the pin colours to approve - /;
  const isRunning = async () => (await desktop.menus()).flat().some((text) => timer.test(text));
  await expect.poll(isRunning).toBe(true);
  await desktop.choose(timer, /^Stop Timer$/);
  await row.getByRole('button', { name: 'Start timer' }).waitFor();
  await expect.poll(isRunning).toBe(false);
});

test('a message is told by the desktop and counted in an icon of its own, and a click leads to it', async () => {
  const icons = async () => (await desktop.menus()).length;
  await expect.poll(icons).toBe(2); // some are unread from the start
  await expect.poll(() => desktop.sandbox.listening(1)).toBe(1);
  const theo = await ask(desktop.sandbox, 4);
  await theo('POST new_task_messages', { task_id: taskId(7), message: 'The map & <its pins> are ready' });
  await expect
    .poll(() => desktop.notifications)
    .toMatchObject([{ body: 'Theo Okafor: The map &amp; &lt;its pins&gt; are ready' }]);
  desktop.notifications[0]!.click();
  await page.waitForURL((url) => url.searchParams.get('task_id') === taskId(7));
  await page.evaluate(() => window.ipc!.send!('update-badge', 0));
  await expect.poll(icons).toBe(1);
});

test('links lead to the system, and windows of our own pages get no bridge', async () => {
  const before = page.url();
  const follow = async (link: { readonly href: string; readonly target?: string }) => {
    await page.keyboard.press('Shift'); // without a real press nothing is opened
    await page.evaluate((fields) => {
      const anchor = Object.assign(document.createElement('a'), fields);
      document.body.append(anchor);
      anchor.click();
      anchor.remove();
    }, link);
  };
  const outside = [
    { href: 'https://example.com/invoice' },
    { href: 'mailto:ana@example.com' },
    { href: 'https://example.com/new', target: '_blank' },
    { href: 'tel:+4512345678', target: '_blank' },
  ];
  await follow({ href: 'file:///etc/passwd', target: '_blank' });
  for (const link of outside) {
    await follow(link);
    await expect.poll(() => desktop.openedOutside()).toContain(link.href);
  }
  expect(desktop.openedOutside()).toEqual(outside.map(({ href }) => href));
  expect(page.url()).toBe(before);

  await follow({ href: '/settings', target: '_blank' });
  const pages = () => page.context().pages();
  const isOpened = (open: Page) => new URL(open.url()).pathname === '/settings';
  await expect.poll(() => pages().some(isOpened)).toBe(true);
  const child = pages().find(isOpened)!;
  expect(await Promise.all([page, child].map((each) => each.evaluate('typeof ipc')))).toEqual(['object', 'undefined']);
  await child.getByRole('heading', { name: 'Settings' }).waitFor(); // what is pressed before counts for no page
  await child.keyboard.press('Shift');
  await child.evaluate(() => location.assign('https://example.com/from-child'));
  await expect.poll(() => desktop.openedOutside()).toContain('https://example.com/from-child');
  await child.close();
});

test('links of a film that the page embeds lead to the system', async () => {
  const film = 'https://film.example.test/1';
  const body = `<a href="${film}/more" target="_blank">More</a>`;
  await page.route(film, (route) => route.fulfill({ contentType: 'text/html', body }));
  await page.evaluate((src) => {
    const style = 'position: fixed; inset: 0; z-index: 100000';
    document.body.append(Object.assign(document.createElement('iframe'), { src, style }));
  }, film);
  const isOpened = async () => {
    await page.frameLocator('iframe').getByText('More').click(); // a frame that has just come can miss one
    return desktop.openedOutside().includes(`${film}/more`);
  };
  await expect.poll(isOpened, { interval: 500 }).toBe(true);
  await page.locator('iframe').evaluate((frame) => frame.remove());
  await page.unroute(film);
});

test('a link to a task reaches the page, which such links have not replaced', async () => {
  expect(await desktop.startAgain(`tallowmere://task/${taskId(3)}`)).toBe(0);
  await page.waitForURL((url) => url.searchParams.get('task_id') === taskId(3));
});

test('pages of other servers get nothing from the bridge', async () => {
  await page.goto(`${desktop.sandbox.url}/mails`);
  await expect(page.evaluate(() => window.ipc!.getAppVersion!())).rejects.toThrow('Not allowed');
  await page.goBack();
  expect(await page.evaluate(() => window.ipc!.getAppVersion!())).toMatch(/^\d/);
});

test('the window comes back where it was closed, with the task of the link that starts it', async () => {
  // With its frame it has to fit on the screen: some window managers move it otherwise, as it opens.
  await page.evaluate(() => moveTo(60, 30));
  await expect.poll(() => page.evaluate(() => [screenX, screenY])).toEqual([60, 30]);
  await desktop.closeWindow();
  expect(await program.ended).toBe(0);

  program = await desktop.openProgram(`tallowmere://task/${taskId(5)}`);
  page = program.page;
  const place = () => page.evaluate(() => [screenX, screenY, outerWidth, outerHeight]);
  await expect.poll(place).toEqual([60, 30, 1440, 960]);
  await page.getByRole('button', { name: 'Account menu' }).waitFor();
  const asked = await page.evaluate(() => window.ipc!.getPendingDeepLink!());
  await expect.poll(() => asked ?? new URL(page.url()).searchParams.get('task_id')).toBe(taskId(5));
  await desktop.closeWindow();
  expect(await program.ended).toBe(0);
});
