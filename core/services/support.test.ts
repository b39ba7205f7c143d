import { beforeEach, expect, test, vi } from 'vitest';
import { captureClientError } from '../errors/captureClientError.ts';
import { askSupport, getCrashLog, getSupportLogs, reportClientError } from './support.ts';

const server = vi.fn<typeof fetch>();

beforeEach(() => {
  vi.stubGlobal(
    'fetch',
    server.mockReset().mockImplementation(async () => Response.json({})),
  );
});

test.each([
  [
    () => askSupport({ question: 'How?', url: '/claim/s3cret', history: [] }),
    'POST /api/support/ask {"question":"How?","url":"/claim/[redacted]","history":[]}',
  ],
  [() => reportClientError({ error: 'a b', url: '/x' }), 'POST /api/tasks/support-error error=a%20b&url=%2Fx'],
  [() => getSupportLogs({ limit: 200, onlyErrors: true }), 'GET /api/support/logs?limit=200&only_errors=1 '],
  [() => getCrashLog(), 'GET /api/crash-log?limit=100&only_unpromoted=0 '],
])('%s', async (ask, expected) => {
  await expect(ask()).resolves.toMatchObject({ success: true });
  const [url, request] = server.mock.lastCall!;
  expect(`${request?.method} ${String(url)} ${request?.body ?? ''}`).toBe(expected);
});

test('a report that the server refuses is not reported in its turn', async () => {
  localStorage.setItem('userData', '{"user_id":1,"access_token":"t"}');
  for (const method of ['group', 'error', 'debug', 'groupEnd'] as const) vi.spyOn(console, method).mockReturnValue();
  server.mockImplementation(async () => Response.json({ message: 'down' }, { status: 500 }));
  await captureClientError({ source: 'api', message: 'boom' });
  const reports = () => server.mock.calls.filter(([url]) => String(url).endsWith('tasks/support-error'));
  expect(reports()).toHaveLength(1);
  await captureClientError({ source: 'api', message: 'next' });
  expect(reports()).toHaveLength(2);
});
