/*
 * Checks both directions between the app's state and its address: toViewQuery from state to query,
 * readViewQuery from query to what is asked for. Each has a table of its own, since they don't
 * mirror each other: an address can hold foreign, empty or competing keys, and ids come back from
 * it as text. The sample views serve both tables.
 */
import { expect, test } from 'vitest';
import { START_STATE, type AppState, type CurrentView } from '../store/state.ts';
import { readViewQuery, toViewQuery, type AskedViews } from './viewsInQuery.ts';

const task: CurrentView = { type: 'task', id: '42', position: 'standalone' };
const chat: CurrentView = { type: 'project', id: '7', position: 'attached' };
const inRoom: CurrentView = { ...chat, data: { initialRoom: '3' } };

test.each<[Partial<AppState>, string]>([
  [{}, ''],
  [{ currentView: task }, 'task_id=42'],
  [{ currentView: task, selectedDirectChatId: 5, chatDrawerOpen: true }, 'task_id=42&chat=open'],
  [{ currentView: { ...task, type: 'invoice' } }, ''],
  // The dialog lies above the view.
  [{ currentView: task, editTaskId: '43' }, 'task_id=43'],
  [{ chatDrawerOpen: true, selectedDirectChatId: 5 }, 'chat=open&dm=5'],
  [{ chatDrawerOpen: true, currentView: chat }, 'chat=open&chat_type=project&chat_view=project&chat_id=7'],
  [
    { chatDrawerOpen: true, currentView: inRoom },
    'chat=open&chat_type=project&chat_view=project&chat_id=7&chat_room=3',
  ],
  [
    { chatDrawerOpen: true, currentView: inRoom, activeChatRoom: 0 },
    'chat=open&chat_type=project&chat_view=project&chat_id=7&chat_room=0',
  ],
  // Nobody sees what is attached to a closed drawer.
  [{ currentView: chat, selectedDirectChatId: 5 }, ''],
])('%j stands in the address as "%s"', (open, query) => {
  // Keys without a value have to go first, or String would write them out, as in `dm=undefined`. A
  // 0 must pass: room 0 wins over the initial room 3.
  const keys = Object.entries(toViewQuery({ ...START_STATE, ...open })).filter(([, value]) => value !== undefined);
  expect(String(new URLSearchParams(keys.map(([key, value]) => [key, String(value)])))).toBe(query);
});

// The first query opens nothing: the empty `task_id` is dropped, `chat_id` lacks a type, and `dm`
// counts only with `chat=open`.
test.each<[string, AskedViews]>([
  ['tab=2&chat_id=7&dm=5&task_id=', { chatDrawer: false }],
  ['task_id=42', { chatDrawer: false, view: task }],
  ['task_id=42&chat=open', { chatDrawer: true, view: task }],
  ['task_id=42&chat=open&chat_view=project&chat_id=7', { chatDrawer: true, view: task }],
  ['chat_type=project&chat_id=7', { chatDrawer: true, view: chat }],
  ['chat_type=project&chat_id=7&chat_room=3', { chatDrawer: true, view: inRoom }],
  ['chat=open&chat_view=project&chat_id=7', { chatDrawer: true, view: chat }],
  ['chat=open&dm=5', { chatDrawer: true, directChatId: '5' }],
  ['chat=open', { chatDrawer: true }],
])('"%s" asks for %j', (query, asked) => {
  // toEqual treats an undefined key as a missing one, so cases can leave out `data` and
  // `directChatId`.
  expect(readViewQuery(new URLSearchParams(query))).toEqual(asked);
});
