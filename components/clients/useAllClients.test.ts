/*
 * Checks that useAllClients passes on a client added to the store after the load, with empty lists
 * where the raw record had null.
 */
import { act } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { client } from '#core/records/client.ts';
import { loadAllClients } from '#core/services/clients.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleClient } from '#testing/samples/client.ts';
import { useAllClients } from './useAllClients.ts';

vi.mock('#core/services/clients.ts');

test('a client that is made meanwhile has all that the editor reads, though the server gives some as null', async () => {
  vi.mocked(loadAllClients).mockResolvedValue({
    success: true,
    clients: [sampleClient({ id: 'c1', name: 'Kestrel' })],
  });
  const { result, store } = renderHookInApp(() => useAllClients());
  // Until the load has come clients is undefined, so this fails and is tried again.
  await vi.waitFor(() => expect(result.current.clients).toHaveLength(1));
  const made = client.read({ id: 'c2', name: 'Birch', status: 'new', users: null, watch_emails: null }, () => {}, '')!;
  act(() => store.addItems('clients', [made]));
  // The load knows no c2, so the hook gives it as the store holds it.
  expect(result.current.clients).toMatchObject([{ id: 'c2', users: [], watch_emails: [] }, { id: 'c1' }]);
});
