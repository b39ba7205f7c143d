import { beforeEach, expect, test, vi } from 'vitest';
import { api } from '../api/ApiClient.ts';
import {
  createClient,
  deleteClient,
  invalidateClientsCache,
  loadClients,
  seedClientsCache,
  setClientPipelineStage,
  updateClient,
} from './clients.ts';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(api, 'get').mockResolvedValue({ success: true });
  for (const method of ['post', 'put', 'delete'] as const) vi.spyOn(api, method).mockResolvedValue({ success: false });
  seedClientsCache({ success: true, clients: [] });
  return () => void vi.useRealTimers();
});

test('the clients are kept for a minute', async () => {
  vi.advanceTimersByTime(59_999);
  await loadClients();
  expect(api.get).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  await loadClients();
  expect(api.get).toHaveBeenCalledOnce();
});

test.each<[string, () => unknown]>([
  ['a refused creation', () => createClient({ id: 'c', name: 'Birch' })],
  ['a refused change', () => updateClient('c', { name: 'Birch' })],
  ['a refused move', () => setClientPipelineStage('c', 'established')],
  ['a refused deletion', () => deleteClient('c')],
  ['being told to forget them', invalidateClientsCache],
])('after %s they are asked for anew', async (_, change) => {
  await change();
  await loadClients();
  expect(api.get).toHaveBeenCalledOnce();
});
