import { afterEach, beforeEach, expect, it } from 'vitest';
import { askWith, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox()));
afterEach(() => server.close());

it('lets a personal key in as its owner until it is revoked, and keeps no key', async () => {
  const mara = await signIn(server, 1);
  const { token } = await mara<{ token: string }>('POST user/api-tokens', { name: 'Nightly export' });
  expect(JSON.stringify(server.records)).not.toContain(token);
  const script = askWith(server, token);
  expect(await script('GET user/api-tokens')).toMatchObject({
    tokens: [{ name: 'Nightly export', is_current: true }, { is_current: false }, { is_current: false }],
  });
  expect(await (await signIn(server, 4))('DELETE user/api-tokens/3')).toMatchObject({ http: 404 });
  await script('DELETE user/api-tokens/3');
  expect(await script('GET user/api-tokens')).toMatchObject({ http: 401 });
});

it('tries mailboxes, and keeps neither their passwords nor what was only tried', async () => {
  const mara = await signIn(server, 1);
  const form = { host: 'imap.test', port: 993, username: 'mara@imap.test', password: 'wrong' };
  expect(await mara('POST mail-connections/test', form)).toMatchObject({ success: false, http: 200 });
  const { connection } = await mara<{ connection: { id: number } }>('POST mail-connections', form);
  const own = `mail-connections/${connection.id}`;
  expect(await mara(`POST ${own}/test`)).toMatchObject({ success: false, connection: { status: 'error' } });
  expect(await mara(`POST ${own}/test`, { ...form, password: 'a-Secret' })).toMatchObject({ success: true });
  await mara(`PUT ${own}`, { label: 'Studio' });
  expect(await mara('GET mail-connections')).toMatchObject({ connections: [{}, {}, {}, { status: 'error' }] });
  await mara(`PUT ${own}`, { password: 'a-Secret' });
  expect(await mara(`POST ${own}/test`)).toMatchObject({ success: true, connection: { status: 'connected' } });
  expect(JSON.stringify([server.records, server.steering.requests])).not.toContain('a-Secret');
  expect(await (await signIn(server, 4))(`DELETE ${own}`)).toMatchObject({ http: 404 });
});

it("sends a mailbox's saved password nowhere but where it was typed for", async () => {
  const mara = await signIn(server, 1);
  const elsewhere = { smtp_host: 'smtp.other.example', smtp_port: 587 };
  for (const sent of [{ host: 'imap.other.example' }, elsewhere, { username: 'al@imap.test' }, { use_ssl: false }]) {
    const before = structuredClone(server.records.mailConnections);
    for (const request of ['POST mail-connections/1/test', 'PUT mail-connections/1']) {
      expect(await mara(request, sent)).toMatchObject({ http: 422, errors: { password: [expect.any(String)] } });
      expect(server.records.mailConnections).toEqual(before);
      expect(await mara(request, { ...sent, password: 'a-Secret' })).toMatchObject({ http: 200, success: true });
    }
  }
});

it('counts the projects that override a notification, and has them follow again', async () => {
  const mara = await signIn(server, 1);
  const summary = () => mara('GET user/notification-preferences/override-summary');
  expect(await summary()).toMatchObject({ taskCommented: { count: 1, projects: [{ name: expect.any(String) }] } });
  await mara('POST user/notification-preferences/reset-overrides', { type: 'taskCommented' });
  expect(await summary()).not.toHaveProperty('taskCommented');
});

it('connects a calendar once Google says so, and removes it', async () => {
  const mara = await signIn(server, 1);
  const connect = async (answer: string) => {
    const { url } = await mara<{ url: string }>('GET calendar/google/auth');
    const body = new URLSearchParams({ email: 'mara@calendar.test', answer });
    const response = await fetch(url, { method: 'POST', body, redirect: 'manual' });
    return response.headers.get('location');
  };
  const emails = async () =>
    (await mara<{ connections: { email: string }[] }>('GET calendar/status')).connections.map(({ email }) => email);
  expect(await connect('no')).toContain('calendar_error=access_denied');
  expect(await emails()).toEqual(['mara@northlight.example']);
  expect(await connect('yes')).toContain('calendar_connected=1');
  expect(await emails()).toEqual(['mara@northlight.example', 'mara@calendar.test']);
  await mara('DELETE calendar/disconnect?id=2');
  expect(await emails()).toEqual(['mara@northlight.example']);
});
