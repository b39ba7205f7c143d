import { expect, test, vi } from 'vitest';
import type { Timer } from '../records/timer.ts';
import { saveTimer } from './timers.ts';

test('a refused save that comes as a success is no success', async () => {
  vi.stubGlobal('fetch', async () => Response.json({ success: true, status: 'error', message: 'Invoiced already' }));
  expect(await saveTimer({ id: 7 } as Timer)).toMatchObject({ success: false, message: 'Invoiced already' });
});
