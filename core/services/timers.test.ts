/*
 * Checks that saveTimer reports a failure when the body says success: true but its status is
 * 'error', even with HTTP 200.
 */
import { expect, test, vi } from 'vitest';
import { sampleTimer } from '#testing/samples/timer.ts';
import { saveTimer } from './timers.ts';

test('a refused save that comes as a success is no success', async () => {
  vi.stubGlobal('fetch', async () => Response.json({ success: true, status: 'error', message: 'Invoiced already' }));
  expect(await saveTimer(sampleTimer({ id: 7 }))).toMatchObject({ success: false, message: 'Invoiced already' });
});
