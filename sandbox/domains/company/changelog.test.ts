import { afterEach, beforeEach, expect, it } from 'vitest';
import { type TestClock, testClock } from '../../clock.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let clock: TestClock;
let server: Sandbox;
beforeEach(async () => {
  clock = testClock('2026-03-10T10:00:00Z');
  server = await startSandbox({ clock });
});
afterEach(() => server.close());

it('shows what is published, and tells each person of what is new to them', async () => {
  const mara = await signIn(server, 1);
  const news = await mara('GET changelog');
  expect(news).toMatchObject({
    entries: [{ version: '2026.03.05', date: '2026-03-05' }, { version: '2026.01.31' }],
    has_unseen: true,
    is_admin: false,
  });
  await mara('POST changelog/seen', { version: '2026.03.05' });
  expect(await mara('GET changelog')).toMatchObject({ has_unseen: false });
  expect(await (await signIn(server, 4))('GET changelog')).toMatchObject({ has_unseen: true });
});

it('publishes an entry that nobody verified once its two days have passed', async () => {
  const operator = await signIn(server, 3);
  expect(await (await signIn(server, 1))('GET superadmin/changelog/pending')).toMatchObject({ http: 403 });
  expect(await operator('GET superadmin/changelog/pending')).toMatchObject({ count: 1 });
  expect(await operator('GET changelog')).toMatchObject({ entries: [{ id: 3 }, { id: 1 }], has_unseen: false });
  expect(await operator('GET changelog', { all: 'true' })).toMatchObject({
    entries: [{ id: 4 }, { id: 3 }, { id: 1 }],
  });
  clock.pass(2 * 86_400);
  const later = await signIn(server, 3);
  expect(await later('GET superadmin/changelog/pending')).toMatchObject({ count: 0 });
  expect(await later('GET changelog')).toMatchObject({ entries: [{ id: 4 }, { id: 3 }, { id: 1 }], has_unseen: true });
});
