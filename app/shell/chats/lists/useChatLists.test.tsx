import { act, waitFor } from '@testing-library/react';
import { EventEmitter } from 'node:events';
import type { Socket } from 'socket.io-client';
import { beforeEach, expect, test, vi } from 'vitest';
import type { LiveDirectMessage, LiveMessage } from '#core/realtime/events.ts';
import { SocketContext } from '#core/realtime/useSocket.ts';
import type { DirectChat } from '#core/records/chat.ts';
import { type ChatEntry, type ProjectChat, projectChat } from '#core/records/chatEntry.ts';
import { getInvoiceChats, getOnlyChats, getProjectChats, getTimerChats } from '#core/services/chats.ts';
import { getDirectChats } from '#core/services/directChats.ts';
import { getPinnedChats } from '#core/services/pinnedChats.ts';
import { getChatVisibilityMode, setChatVisibilityMode } from '#core/services/preferences.ts';
import type { AppState } from '#core/store/state.ts';
import { renderHookInApp, renderInApp } from '#testing/renderInApp.tsx';
import { ME, MY_COMPANY_ID } from '#testing/samples/person.ts';
import type { ListFilters } from './chatLists.ts';
import { useChatLists } from './useChatLists.ts';

vi.mock('#core/services/chats.ts');
vi.mock('#core/services/directChats.ts');
vi.mock('#core/services/pinnedChats.ts');
vi.mock('#core/services/preferences.ts');

const FAILURE = { success: false, message: 'Busy' } as const;
const CLIENT = 201;
const ALL: ListFilters = { project: undefined, status: undefined, unreadOnly: false, bots: false };

const tasks = (chats: readonly ChatEntry[], last_page = 1, total = 7) =>
  ({ success: true, tasks: chats, last_page, total_unread_messages: total }) as const;
const direct = (id: number, unread_count = 0): DirectChat => ({
  id,
  type: 'direct',
  name: null,
  display_name: `Chat ${id}`,
  active_members: [],
  last_message: null,
  created_at: '2026-03-01 08:00:00',
  updated_at: '2026-03-01 08:00:00',
  unread_count,
});
const project = (id: string, fields: Partial<ProjectChat> = {}) =>
  projectChat.read({ id, name: id, ...fields }, () => {}, '')!;

beforeEach(() => {
  vi.mocked(getOnlyChats)
    .mockReset()
    .mockResolvedValue(tasks([{ id: 'a1' }]));
  vi.mocked(getDirectChats).mockReset().mockResolvedValue({ success: true, chats: [] });
  vi.mocked(getProjectChats).mockReset().mockResolvedValue({ success: true, projects: [] });
  vi.mocked(getInvoiceChats).mockReset().mockResolvedValue({ success: true, invoices: [] });
  vi.mocked(getTimerChats).mockReset().mockResolvedValue({ success: true, timers: [] });
  vi.mocked(getPinnedChats).mockReset().mockResolvedValue({ success: true, pinned_chats: [] });
  vi.mocked(getChatVisibilityMode).mockReset().mockResolvedValue({ success: true, mode: 'all' });
});

async function open(state?: Partial<AppState>, filters = ALL) {
  const app = renderHookInApp(() => useChatLists(filters), { state });
  await waitFor(() => expect(app.result.current.pending.size).toBe(0));
  const ids = (list: 'tasks' | 'direct' | 'projects') => app.result.current[list].map(({ id }) => id);
  return { ...app, ids };
}

test('page follows page until one brings nothing new, and one that failed is asked for again', async () => {
  vi.mocked(getDirectChats)
    .mockResolvedValueOnce({ success: true, chats: [direct(1), direct(2)] })
    .mockResolvedValueOnce(FAILURE)
    .mockResolvedValueOnce({ success: true, chats: [direct(2), direct(3)] })
    .mockResolvedValue({ success: true, chats: [direct(3)] });
  vi.mocked(getProjectChats).mockResolvedValue(FAILURE);
  vi.mocked(getPinnedChats).mockResolvedValueOnce({ success: false });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { result, ids } = await open();
  expect(ids('direct').sort()).toEqual([1, 2, 3]);
  expect(vi.mocked(getDirectChats).mock.calls.map(([page]) => page)).toEqual([1, 2, 2, 3]);

  expect([...result.current.failures]).toEqual([
    ['starred', "Couldn't load your chats."],
    ['projects', 'Busy'],
  ]);
  vi.mocked(getProjectChats).mockResolvedValue({ success: true, projects: [project('b1')] });
  act(() => (['starred', 'projects'] as const).forEach(result.current.retry));
  await waitFor(() => expect(ids('projects')).toEqual(['b1']));
  expect(getPinnedChats).toHaveBeenLastCalledWith({ force: true });
  expect(result.current.failures.size).toBe(0);
});

test('unread chats that could not be asked for are not taken for none', async () => {
  vi.mocked(getOnlyChats).mockImplementation(async (_page, isUnread) => (isUnread ? FAILURE : tasks([{ id: 'a1' }])));
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { result } = await open({}, { ...ALL, unreadOnly: true });
  await waitFor(() => expect([...result.current.failures]).toEqual([['tasks', 'Busy']]));
  vi.mocked(getOnlyChats).mockResolvedValue(tasks([{ id: 'a1' }]));
  act(() => result.current.retry('tasks'));
  await waitFor(() => expect(result.current.failures.size).toBe(0));
});

test('chats of tasks come page by page and stay; "Mine" shows those alone that the server lists then', async () => {
  vi.mocked(getOnlyChats).mockResolvedValueOnce(tasks([{ id: 'a1', title: 'New' }, { id: 'a2' }], 2));
  const { result, ids, store } = await open({ chats: [{ id: 'a0' }, { id: 'a1', title: 'Old', acronym: 'KES' }] });
  expect(store.now().chats).toEqual([{ id: 'a2' }, { id: 'a0' }, { id: 'a1', title: 'New', acronym: 'KES' }]);
  expect(store.now().unreadNumMessages).toBe(7);

  for (const answer of [FAILURE, tasks([{ id: 'a2' }, { id: 'a3' }], 2)]) {
    vi.mocked(getOnlyChats).mockResolvedValueOnce(answer);
    act(() => result.current.loadMore());
    await waitFor(() => expect(result.current.isLoadingMore).toBe(false));
  }
  expect(vi.mocked(getOnlyChats).mock.calls.map(([page]) => page)).toEqual([1, 2, 2]);
  expect(ids('tasks')).toEqual(['a2', 'a0', 'a1', 'a3']);

  vi.mocked(setChatVisibilityMode).mockResolvedValueOnce({ success: false });
  await act(async () => result.current.visibility.toggle());
  expect(result.current.visibility).toMatchObject({ mode: 'all', isSaving: false });
  vi.mocked(setChatVisibilityMode).mockResolvedValue({ success: true });
  vi.mocked(getOnlyChats).mockResolvedValue(tasks([{ id: 'a1' }]));
  await act(async () => result.current.visibility.toggle());
  await waitFor(() => expect(ids('tasks')).toEqual(['a1']));
  await act(async () => result.current.visibility.toggle());
  expect(ids('tasks')).toHaveLength(4);
});

test('the lists load again after a lost connection', async () => {
  const engine = Object.assign(new EventEmitter(), { writeBuffer: [] });
  const socket = Object.assign(new EventEmitter(), { io: { engine } });
  function Lists() {
    return <p>{useChatLists(ALL).tasks.map(({ id }) => id)}</p>;
  }
  const { container } = renderInApp(
    <SocketContext value={socket as unknown as Socket}>
      <Lists />
    </SocketContext>,
  );
  await waitFor(() => expect(container.querySelector('p')!.textContent).toBe('a1'));
  act(() => void socket.emit('connect'));
  act(() => void engine.emit('drain'));
  expect(getOnlyChats).toHaveBeenCalledTimes(1);
  vi.mocked(getOnlyChats).mockResolvedValue(tasks([{ id: 'a2' }]));
  for (const event of ['disconnect', 'connect']) act(() => void socket.emit(event));
  expect(getOnlyChats).toHaveBeenCalledTimes(1); // what comes before the server knows this page would be missed
  act(() => void engine.emit('drain'));
  await waitFor(() => expect(container.querySelector('p')!.textContent).toBe('a2a1'));
});

const message = (fields: Partial<LiveMessage>): LiveMessage => ({
  item_type: 'TASK_MESSAGE',
  task_id: 'a1',
  company_user_id: 1002,
  room_type: CLIENT,
  type: null,
  created_at: '2026-03-04 10:00:00',
  _receivedAt: 0,
  ...fields,
});

test('a live message counts once, in its room; the open room has none, and the others keep theirs', async () => {
  vi.mocked(getOnlyChats).mockResolvedValue(
    tasks([{ id: 'a1', client_company_id: CLIENT, active_rooms: [MY_COMPANY_ID], num_unread_messages: 0 }]),
  );
  const { result, store } = await open();
  const chat = () => result.current.tasks[0]!;
  const receive = (...events: readonly Partial<LiveMessage>[]) =>
    act(() => store.batch(() => events.forEach((event) => store.setItem('newMessage', message(event)))));
  const counts = [{ company_user_id: ME, total_unread_messages: 7 }];

  await receive(
    { title: 'Mara', task_title: 'Clusters', task_status: 'completed' },
    { total_unread_messages_list: counts },
    { company_user_id: ME },
    { type: 'system' },
    { room_type: 0 },
  );
  expect(chat()).toMatchObject({ num_unread_messages: 3, unread_by_room: { [CLIENT]: 2, 0: 1 } });
  expect(chat()).toMatchObject({ title: 'Clusters', status: 'completed' });
  expect(chat().active_rooms).toEqual([MY_COMPANY_ID, CLIENT, 0]);
  expect(store.now().unreadNumMessages).toBe(9); // the second event told the number itself

  await act(async () => {
    store.openView('task', 'a1', 'attached');
    store.setItem('activeChatRoom', MY_COMPANY_ID);
  });
  expect(chat()).toMatchObject({ num_unread_messages: 2, unread_by_room: { [CLIENT]: 2 } });
  await receive({ room_type: MY_COMPANY_ID }, {});
  expect(chat()).toMatchObject({ num_unread_messages: 3, unread_by_room: { [CLIENT]: 3 } });
  await act(async () => store.setItem('activeChatRoom', String(CLIENT)));
  expect(chat()).toMatchObject({ num_unread_messages: 0, unread_by_room: {} });
});

test('a message of a chat that no list holds brings the chat', async () => {
  const { result, ids, store } = await open();
  vi.mocked(getDirectChats).mockResolvedValue({ success: true, chats: [direct(4, 1)] });
  vi.mocked(getOnlyChats).mockResolvedValue(tasks([{ id: 'a9', title: 'Fix the map', acronym: 'KES' }]));
  const event: LiveDirectMessage = { item_type: 'DIRECT_CHAT_MESSAGE', chat_id: 4, message: {}, receivedAt: 0 };
  act(() => {
    store.setItem('newDirectChatMessage', event);
    store.setItem('newMessage', message({ task_id: 'a9', title: 'Fix the map' }));
  });
  expect(ids('tasks')).toEqual(['a9', 'a1']);
  await waitFor(() => expect(ids('direct')).toEqual([4]));
  act(() => store.setItem('newDirectChatMessage', { ...event, message: { type: 'system' } }));
  expect(result.current.direct[0]!.num_unread_messages).toBe(1); // nobody wrote that line
  await waitFor(() => expect(store.now().chats[0]).toMatchObject({ num_unread_messages: 1, acronym: 'KES' }));

  const before = store.now().unreadNumMessages;
  act(() => store.setItem('selectedDirectChatId', 4));
  act(() => store.setItem('newDirectChatMessage', event));
  expect(result.current.direct[0]!.num_unread_messages).toBe(0); // read as it comes
  expect(store.now().unreadNumMessages).toBe(before);
});
