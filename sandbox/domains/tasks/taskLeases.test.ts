/*
 * Follows the lease of one task between the machines of two people, through claim, heartbeat,
 * lapse and release. Time passes by clock.pass, in seconds, against a lease of 90 seconds.
 */
import { expect, it } from 'vitest';
import { testClock } from '../../clock.ts';
import { taskId } from '../../demoIds.ts';
import { signIn } from '../../signIn.ts';
import { startSandbox } from '../../startSandbox.ts';

it('lets one machine work on a task until it releases it or falls silent', async () => {
  const clock = testClock('2026-03-02T10:00:00Z');
  const server = await startSandbox({ clock });
  const [mara, theo] = [await signIn(server, 1), await signIn(server, 4)];
  const lease = (ask: typeof mara, step: string, machine_id: string) =>
    ask(`POST tasks/${taskId(2)}/lease/${step}`, { machine_id });
  expect(await lease(mara, 'claim', 'studio')).toMatchObject({ http: 200 });
  clock.pass(60);
  expect(await lease(mara, 'heartbeat', 'studio')).toMatchObject({ http: 200 });
  clock.pass(60);
  // 120 seconds after the claim but 60 after the heartbeat, so the lease still holds.
  expect(await lease(theo, 'claim', 'laptop')).toMatchObject({ http: 409, holder: { holder_name: 'Mara Lindqvist' } });
  clock.pass(30);
  // Now exactly 90 seconds have passed since the heartbeat, and a lease holds only for less than
  // that.
  expect(await lease(theo, 'claim', 'laptop')).toMatchObject({ http: 200 });
  expect(await lease(mara, 'heartbeat', 'studio')).toMatchObject({ http: 409 });
  await lease(mara, 'release', 'studio'); // no longer its own
  // Still refused, which shows that Mara's release left Theo's lease alone.
  expect(await lease(mara, 'claim', 'studio')).toMatchObject({ http: 409 });
  await lease(theo, 'release', 'laptop');
  expect(await lease(mara, 'claim', 'studio')).toMatchObject({ http: 200 });
  await server.close();
});
