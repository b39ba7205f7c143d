import { expect, test, vi } from 'vitest';
import { Requests } from '../api/Requests.ts';
import { getStatusLists, seedStatusListsCache, updateAllStatuses } from './statusLists.ts';

test('after a save, even a refused one, the list is asked for anew', async () => {
  const get = vi.spyOn(Requests.prototype, 'get').mockResolvedValue({ success: true });
  vi.spyOn(Requests.prototype, 'put').mockResolvedValue({ success: false });
  seedStatusListsCache({ success: true, statuses: [] });
  await getStatusLists();
  expect(get).not.toHaveBeenCalled();
  await updateAllStatuses([]);
  await getStatusLists();
  expect(get).toHaveBeenCalledOnce();
});
