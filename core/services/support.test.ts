import './support.ts'; // A report loads it on demand, which the test's own time is too short for on a busy machine.
import { beforeEach, expect, test, vi } from 'vitest';
import { captureClientError } from '../errors/captureClientError.ts';

const server = vi.fn<typeof fetch>();

beforeEach(() => {
  vi.stubGlobal(
    'fetch',
    server.mockReset().mockImplementation(async () => Response.json({})),
  );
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
