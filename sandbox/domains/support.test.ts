import { afterEach, beforeEach, expect, test } from 'vitest';
import { testClock } from '../clock.ts';
import { type Sandbox, startSandbox } from '../startSandbox.ts';

let server: Sandbox;
const clock = testClock('2026-03-14T09:30:00Z');
beforeEach(async () => {
  clock.set('2026-03-14T09:30:00Z');
  server = await startSandbox({ clock });
});
afterEach(() => server.close());

const report = (error: string) =>
  fetch(`${server.url}/api/tasks/support-error`, {
    method: 'POST',
    body: new URLSearchParams({ error, url: 'http://localhost/crm' }),
  });

test('a reported crash is kept once, and counted when it comes again', async () => {
  const before = server.records.crashes.length;
  await report('Platform: desktop\n\n[window.onerror] The map is gone\n\nat draw');
  clock.pass(60);
  const again = await report('Platform: desktop · Firefox 142 on Linux\n\n[window.onerror] The map is gone');
  expect(again.status).toBe(200);
  expect(server.records.crashes.slice(before)).toMatchObject([
    {
      title: '[window.onerror] The map is gone',
      report_count: 2,
      first_seen_at: '2026-03-14 09:30:00',
      last_seen_at: '2026-03-14 09:31:00',
      sample_url: 'http://localhost/crm',
    },
  ]);
  expect((await report('')).status).toBe(422);
});

test('an alert is taken from anybody and can be read back', async () => {
  const alert = { text: '🔴 API Error Alert', blocks: [] };
  const { status } = await fetch(`${server.url}/slack-api/slack-logger`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(alert),
  });
  expect(status).toBe(200);
  expect(server.steering.received('POST /slack-api/slack-logger')).toMatchObject([{ sent: alert }]);
});
