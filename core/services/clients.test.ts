/*
 * Checks when `loadClients` answers from its cache and when it asks the server, with the request
 * methods replaced by spies. Each test starts with a seeded empty list, so a call of `get` means
 * that the seeded list was not used.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Requests } from '../api/Requests.ts';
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
  vi.spyOn(Requests.prototype, 'get').mockResolvedValue({ success: true });
  for (const method of ['post', 'put', 'delete'] as const)
    vi.spyOn(Requests.prototype, method).mockResolvedValue({ success: false });
  // Seeded after the clock is faked, so that its age follows the time that the tests advance.
  seedClientsCache({ success: true, clients: [] });
  return () => void vi.useRealTimers();
});

test('the clients are kept for a minute', async () => {
  vi.advanceTimersByTime(59_999);
  await loadClients();
  expect(Requests.prototype.get).not.toHaveBeenCalled();
  // 59,999 + 1 reaches the cache's 60,000 ms, and at exactly that age the list is too old.
  vi.advanceTimersByTime(1);
  await loadClients();
  expect(Requests.prototype.get).toHaveBeenCalledOnce();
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
  expect(Requests.prototype.get).toHaveBeenCalledOnce();
});
