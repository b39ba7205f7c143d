import { randomUUID } from 'node:crypto';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { clientId } from '../../demoIds.ts';
import { listen } from '../../listen.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox()));
afterEach(() => server.close());

it('shows clients with their prices to owners, without them to members, and a guest their own', async () => {
  const clientsOf = async (user: number) => (await (await signIn(server, user))('GET load-clients')).clients;
  expect(await clientsOf(1)).toHaveLength(9);
  expect(await clientsOf(1)).toContainEqual(
    expect.objectContaining({
      id: clientId(1),
      default_client_rate: 140,
      users: [
        expect.objectContaining({ id: 1006, fullname: 'Sam Whitfield' }),
        expect.objectContaining({ id: 1004, default_user_rate: 55 }),
      ],
    }),
  );
  expect(await clientsOf(4)).toContainEqual(
    expect.objectContaining({
      id: clientId(1),
      default_client_rate: null,
      users: [expect.anything(), expect.objectContaining({ id: 1004, default_user_rate: null })],
    }),
  );
  expect(await clientsOf(6)).toMatchObject([{ id: clientId(1) }]);
});

it('takes a client in once, however often a page asks, and shows it to everybody at once', async () => {
  const heard = await listen(server, 4);
  const mara = await signIn(server, 1);
  const clients = { id: randomUUID(), name: 'Gull Ferries', url: 'gull.example' };
  const first = await mara('POST clients', { clients });
  expect(first).toMatchObject({ clients: { ...clients, url: 'https://gull.example', client_company_id: null } });
  expect(await mara('POST clients', { clients })).toEqual(first);
  expect(server.records.clients.filter((row) => row.id === clients.id)).toHaveLength(1);
  await expect.poll(() => heard.map((event) => event.item_type)).toEqual(['NEW_CLIENT']);
  expect(await mara('POST clients', { clients: { id: randomUUID(), name: ' ' } })).toMatchObject({ http: 422 });
});
