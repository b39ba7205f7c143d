/*
 * Renders single rows of the chat list, clicks a title or a star, and compares what the store, the
 * two replaced services and the class names of the row then hold. No request leaves the tests for
 * pins and seen rooms: their answers come from mocks that are set up again before each test, so
 * calls are counted from zero. Rooms run through most of the cases, because one chat can stand in
 * the list as a whole or as one row per room.
 */
import { act, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { toggleChatPin } from '#core/services/pinnedChats.ts';
import { markTaskSeen } from '#core/services/taskMessages.ts';
import type { AppState } from '#core/store/state.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { invoiceNumber } from '#testing/samples/invoice.ts';
import { ME, MY_COMPANY_ID } from '#testing/samples/person.ts';
import { openOutbox } from '../conversation/outbox.ts';
import { ChatListItem } from './ChatListItem.tsx';

// Vitest lifts these calls above the imports, so the row already gets the mocks when it is loaded.
vi.mock('#core/services/pinnedChats.ts', () => ({ toggleChatPin: vi.fn() }));
vi.mock('#core/services/taskMessages.ts', () => ({ markTaskSeen: vi.fn() }));

beforeEach(() => {
  vi.mocked(toggleChatPin).mockReset();
  // The total of 4 is no sum of the counts used below. A store that shows 4 after a read has
  // therefore taken it from this answer.
  vi.mocked(markTaskSeen).mockReset().mockResolvedValue({ success: true, total_unread_messages: 4 });
});

const title = 'Fix the map';
const open = () => screen.getByText(title);
/**
 * The state classes sit on the outermost element of the row, not on the title, so the search goes
 * upwards from the text.
 */
const row = () => open().closest('.tlm-chat-row')!.className;

const attached = { position: 'attached' } as const;
/**
 * `data` is compared as well: a chat that names neither a room nor unread counts opens without
 * any, and the cases with a room put theirs in.
 */
const task = { type: 'task', id: 'a1', ...attached, data: undefined };

// The ids differ on purpose in the invoice case: the entry is 12, but the view opens 1012, what
// the chat belongs to. A project without `project_id` falls back to its own id, "p1".
test.each<[Partial<ChatEntry>, Partial<AppState>]>([
  [
    { id: 3, chat_type: 'direct' },
    { selectedDirectChatId: 3, currentView: undefined, lastOpenedChatType: 'direct' },
  ],
  [
    { id: 3, chat_type: 'group' },
    { selectedDirectChatId: 3, currentView: undefined, lastOpenedChatType: 'group' },
  ],
  [
    { id: 12, chat_type: 'invoice', invoice_id: invoiceNumber('1012') },
    { selectedDirectChatId: undefined, currentView: { ...task, type: 'invoice', id: '1012' } },
  ],
  [{ id: 'a1' }, { selectedDirectChatId: undefined, currentView: task }],
  [{ id: 'a1', _room_type: 201 }, { currentView: { ...task, data: { initialRoom: 201 } } }],
  [{ id: 'p1', chat_type: 'project' }, { currentView: { ...task, type: 'project', id: 'p1' } }],
  [
    { id: 'p1', chat_type: 'project', _room_type: 201 },
    { currentView: { ...task, type: 'project', id: 'p1', data: { initialRoom: 201 } } },
  ],
])('%j opens beside the list', async (entry, opened) => {
  // Both a direct chat and a task are open beforehand, so a case that expects `undefined` proves
  // that the other kind was closed.
  const before = { selectedDirectChatId: 8, currentView: { type: 'task', id: 'a9', ...attached } };
  const { store, user } = renderInApp(<ChatListItem chat={{ id: '', title, display_name: title, ...entry }} />, {
    state: before,
  });
  await user.click(open());
  expect(store.now()).toMatchObject(opened);
  // None of these entries has an unread count, and opening one must not report a room as seen.
  expect(markTaskSeen).not.toHaveBeenCalled();
});

test('a row that stands for one room reads that room alone, and leads the open chat there', async () => {
  // Room 0 and the own company's id are two names of one room here: 1 + 1 gives the 2 of the row
  // below, and the 3 of room 201 make up the 5.
  const chat: ChatEntry = {
    id: 'a1',
    title,
    num_unread_messages: 5,
    unread_by_room: { 0: 1, [MY_COMPANY_ID]: 1, 201: 3 },
  };
  // The row is a copy of the chat narrowed to one room, while the store holds the whole chat.
  // Reading the row has to change the latter.
  const line = { ...chat, _room_type: MY_COMPANY_ID, _expanded_key: 'own', num_unread_messages: 2 };
  const { store, user } = renderInApp(<ChatListItem chat={line} />, {
    state: { chats: [chat], chatDrawerOpen: true, currentView: task, activeChatRoom: 201 },
  });
  // The task is open, but in room 201, so this row is only beside the open one.
  expect(row()).toContain('is-beside');
  await user.click(open());
  // The view stays as it is, and the open chat is asked to change rooms through
  // `requestedChatRoom`.
  expect(store.now()).toMatchObject({ requestedChatRoom: MY_COMPANY_ID, currentView: task, unreadNumMessages: 4 });
  // Both counts of the own room are gone, under 0 as well as under the company's id: 5 - 2 = 3.
  expect(store.now().chats[0]).toMatchObject({ num_unread_messages: 3, unread_by_room: { 201: 3 } });
  expect(markTaskSeen).toHaveBeenCalledExactlyOnceWith('a1', MY_COMPANY_ID);
  // Nothing in this test moves the open chat to the requested room, so the step is done by hand.
  // Room 0 must count as the row's own room.
  act(() => store.setItem('activeChatRoom', 0));
  expect(row()).toContain('is-open');
});

test('a row of a whole chat with several rooms reads the one that opens', async () => {
  const rooms = { active_rooms: [MY_COMPANY_ID, 201], client_company_id: 201 };
  const chat = {
    id: 'a1',
    title,
    ...rooms,
    num_unread_messages: 5,
    unread_by_room: { [MY_COMPANY_ID]: 2, 201: 3 },
  };
  const { store, user } = renderInApp(<ChatListItem chat={chat} />, { state: { chats: [chat] } });
  await user.click(open());
  const { unread_by_room } = chat;
  // The view gets the counts from before the read, 2 and 3, while the list already has only the 3
  // of room 201.
  expect(store.now()).toMatchObject({
    currentView: { ...task, data: { unread_by_room } },
    chats: [{ unread_by_room: { 201: 3 } }],
  });
  expect(markTaskSeen).toHaveBeenCalledExactlyOnceWith('a1', MY_COMPANY_ID);
});

test('a pin is asked for once, and a refused one is told', async () => {
  const onPinToggle = vi.fn();
  const { user } = renderInApp(<ChatListItem chat={{ id: 'a1', title, _room_type: 201 }} onPinToggle={onPinToggle} />);
  const star = screen.getByRole('button', { name: 'Pin Fix the map' });
  let answer!: (answer: Awaited<ReturnType<typeof toggleChatPin>>) => void;
  // The answer is held back so that the second click of the double click falls into the time of
  // waiting.
  vi.mocked(toggleChatPin).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await user.dblClick(star);
  expect(toggleChatPin).toHaveBeenCalledExactlyOnceWith('task', 'a1', 201);
  await act(async () => answer({ success: true, pinned: true }));
  expect(onPinToggle).toHaveBeenCalledExactlyOnceWith('task', 'a1', true, 201);

  vi.mocked(toggleChatPin).mockResolvedValueOnce({ success: false });
  await user.click(star);
  await screen.findByText("Fix the map couldn't be pinned.");
  // Still the one call from the first answer: a refusal must not reach the list.
  expect(onPinToggle).toHaveBeenCalledOnce();
});

test('a row flashes for a new message, and names who is typing', () => {
  vi.useFakeTimers();
  // There is no `last_message_at` yet, so the row goes by the time of the task message. The later
  // time one minute on counts as a change from one message to another.
  const chat: ChatEntry = { id: 'a1', title, last_task_message_created_at: '2026-05-01 08:00:00' };
  const { rerender } = renderInApp(<ChatListItem chat={chat} />);
  expect(row()).not.toContain('bumped');
  const typing = ['Priya Nair', 'Theo Okafor', 'Lena Brandt'].map((userName, userId) => ({ userId, userName }));
  rerender(<ChatListItem chat={{ ...chat, last_message_at: '2026-05-01 08:01:00' }} typingUsers={typing} />);
  expect(row()).toContain('bumped');
  screen.getByText('Priya +2');
  // Exactly as long as the row keeps its flash; one millisecond less would leave the class on.
  act(() => vi.advanceTimersByTime(1200));
  expect(row()).not.toContain('bumped');
  vi.useRealTimers();
});

test.each([
  ['the whole chat', { id: 'a1' }, true],
  ['its room', { id: 'a1', _room_type: MY_COMPANY_ID }, true],
  ['another room', { id: 'a1', _room_type: 201, client_company_id: 201 }, false],
  ['another chat', { id: 'a2' }, false],
])('a message that was not sent shows in the row of %s', (_, chat, isShown) => {
  const message = { id: 'm1', text: 'Hi', room: String(MY_COMPANY_ID), sender: ME, senderName: 'Mara', sentAt: 1 };
  const state = { hasFailed: true, mayHaveArrived: false, leftAt: 0, after: 0, others: [] };
  // The message is kept before the row is rendered, under the kind and id of the chat. The room is
  // in the message itself, which is why the row of room 201 stays without the note.
  openOutbox('task', 'a1').keep({ ...message, ...state, replyTo: null, attachments: [] });
  renderInApp(<ChatListItem chat={{ title, ...chat }} />);
  expect(screen.queryByText('Not sent') !== null).toBe(isShown);
});
