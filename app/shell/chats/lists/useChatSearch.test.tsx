import { act } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type ChatEntry, foundChats } from '#core/records/chatEntry.ts';
import { searchChats } from '#core/services/chats.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import type { ChatTab } from './chatLists.ts';
import { useChatSearch } from './useChatSearch.ts';

vi.mock('#core/services/chats.ts');

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const found = (tasks: readonly ChatEntry[], tasks_total = tasks.length) => ({
  success: true as const,
  results: foundChats.read({ tasks, tasks_total, projects: [], invoices: [] }, () => {}, '')!,
});
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

test('asks once somebody stops typing, drops late answers, and repeats nothing that is listed', async () => {
  // One is listed by its name. In the other the text was said, so no list shows it.
  const chats = [
    { id: 'a1', title: 'The map' },
    { id: 'a2', title: 'Photos' },
  ];
  const lists = { projects: [], invoices: [] };
  let search = '';
  let tab: ChatTab = 'sections';
  const { result, rerender } = renderHookInApp(() => useChatSearch({ search, tab }, lists), { state: { chats } });
  const type = (text: string) => {
    search = text;
    rerender();
  };
  const ids = () => result.current.groups.map(({ label, entries }) => [label, ...entries.map(({ id }) => id)]);

  let answerLate = (_answer: ReturnType<typeof found>) => {};
  vi.mocked(searchChats)
    .mockReturnValueOnce(new Promise((resolve) => (answerLate = resolve)))
    .mockResolvedValueOnce(found([{ id: 'a1' }, { id: 'a2' }, { id: 'a3' }], 4))
    .mockResolvedValueOnce({ success: false })
    .mockResolvedValueOnce(found([{ id: 'a3' }, { id: 'a4' }], 4));
  vi.spyOn(console, 'error').mockImplementation(() => {});
  for (const text of ['m', 'ma']) type(text);
  expect(result.current.isSearching).toBe(true);
  await wait(300);
  type('map');
  await wait(300);
  await act(async () => answerLate(found([{ id: 'a9' }])));
  expect(vi.mocked(searchChats).mock.calls).toEqual([
    ['ma', 1, 10],
    ['map', 1, 10],
  ]);
  expect(ids()).toEqual([['Tasks', 'a2', 'a3']]);
  expect(result.current).toMatchObject({ isSearching: false, hasMore: true });

  act(() => result.current.loadMore());
  await wait(0);
  await act(async () => result.current.failure!.retry());
  expect(ids()).toEqual([['Tasks', 'a2', 'a3', 'a4']]);
  expect(result.current).toMatchObject({ hasMore: false, failure: undefined });
  tab = 'invoices';
  rerender();
  expect(ids()).toEqual([]);
  type('m');
  expect(result.current).toMatchObject({ groups: [], isSearching: false });
});
