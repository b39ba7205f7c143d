import { afterEach, beforeEach, expect, test } from 'vitest';
import { openWorld, signIn, type World } from './world.ts';

let world: World;
beforeEach(async () => void (world = await openWorld()));
afterEach(() => world.close());

test('every address is answered with the application, whatever its last part looks like', async () => {
  const page = await world.open('/login');
  for (const [path, title] of [
    ['/reset-password/eyJh.bGci.js', 'Reset Password'],
    ['/clients/invoices/a%2Fb.png', 'Sign In'],
    ['/projects?id=1', 'Sign In'],
  ] as const) {
    expect((await page.goto(path))?.ok()).toBe(true);
    await page.getByRole('heading', { name: title }).waitFor();
  }
  expect(world.complaints).toEqual([]);
});

test('no script runs but our own', async () => {
  const page = await world.open('/login');
  const hasRun = await page.evaluate(() => {
    const script = document.createElement('script');
    script.textContent = 'window.hasRun = true';
    document.body.append(script);
    return 'hasRun' in window;
  });
  expect(hasRun).toBe(false);
});

test('a page whose code cannot be loaded says so, leads on, and reports no crash', async () => {
  const page = await world.open('/login');
  await signIn(page);
  await page.route('**/assets/page-*.js', (route) => route.abort());
  await page.goto('/nowhere');
  await page.getByText('Whoops, something went wrong.').waitFor();
  await page.unroute('**/assets/page-*.js');
  await page.getByRole('button', { name: 'Refresh' }).click();
  await page.getByText('There is no page at this address').waitFor();
  expect(world.sandbox.steering.received('POST tasks/support-error')).toEqual([]);
});
