import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { DesktopBridge } from '../desktop/desktopBridge.ts';
import type { NoticeTarget } from '../desktop/messages.ts';
import { createAppStore, type AppStore } from '../store/createAppStore.ts';
import type { AppState } from '../store/state.ts';
import { followDesktop } from './followDesktop.ts';

let store: AppStore;
let click: (target: NoticeTarget) => void;
let followLink: (link: { taskId?: string }) => void;
const stopped = vi.fn();
const assign = vi.fn();

beforeEach(() => {
  store = createAppStore();
  const bridge: DesktopBridge = {
    onNotificationClicked: (listener) => ((click = listener), stopped),
    onDeepLink: (listener) => ((followLink = listener), stopped),
  };
  vi.stubGlobal('ipc', bridge);
  vi.spyOn(location, 'assign').mockImplementation(assign.mockReset());
});
afterEach(() => vi.unstubAllGlobals());

const task = { currentView: { type: 'task', id: 't', position: 'standalone' } };

test.each<[NoticeTarget, object, string?]>([
  [
    { type: 'direct_chat', chatId: 3, link: '/?task_id=t' },
    { chatDrawerOpen: true, selectedDirectChatId: '3' },
  ],
  [{ link: '/?task_id=t&chat_type=project&chat_id=p' }, task],
  [
    { link: '/?chat_type=project&chat_id=p&chat_room=5' },
    {
      chatDrawerOpen: true,
      currentView: { type: 'project', id: 'p', position: 'attached', data: { initialRoom: '5' } },
    },
  ],
  [{ link: '/?task_id=t', room: 201 }, { currentView: { ...task.currentView, data: { initialRoom: 201 } } }],
  [{ link: '/invoices?tab=all' }, {}, 'http://localhost:3000/invoices?tab=all'],
  [{ link: '/' }, {}],
  [{ link: 'https://web.test/invoices?tab=all' }, {}, 'http://localhost:3000/invoices?tab=all'],
  [{ link: 'https://web.test//elsewhere.test/x' }, {}, 'http://localhost:3000//elsewhere.test/x'],
  [{ link: 'http://[' }, {}],
  [{}, {}],
])('a click on a notification: %j', (target, expected: Partial<AppState> | object, loaded) => {
  followDesktop(store);
  click(target);
  expect(store.now()).toMatchObject(expected);
  expect(assign.mock.calls.map(String)).toEqual(loaded ? [loaded] : []);
});

test('an open chat goes on to the room of the message', () => {
  followDesktop(store);
  store.setItem('chatDrawerOpen', true);
  store.openView('task', 't', 'attached', { initialRoom: 101 });
  click({ link: '/?task_id=t', room: 201 });
  expect(store.now()).toMatchObject({ currentView: { position: 'attached' }, requestedChatRoom: 201 });
  store.setItem('chatDrawerOpen', false); // it hides with the list of chats
  click({ link: '/?task_id=t', room: 201 });
  expect(store.now()).toMatchObject({ currentView: { position: 'standalone' } });
});

test('a chat makes way for the next one', () => {
  followDesktop(store);
  click({ link: '/?chat_type=project&chat_id=p' });
  click({ type: 'direct_chat', chatId: 3 });
  expect(store.now()).toMatchObject({ currentView: undefined, selectedDirectChatId: '3' });
  click({ link: '/?chat_type=project&chat_id=p' });
  expect(store.now()).toMatchObject({ currentView: { id: 'p' }, selectedDirectChatId: undefined });
});

test('a link from outside opens its task, until the end', () => {
  const stop = followDesktop(store);
  followLink({});
  expect(store.now().currentView).toBeUndefined();
  followLink({ taskId: 't' });
  expect(store.now()).toMatchObject(task);
  stop();
  expect(stopped).toHaveBeenCalledTimes(2);
});
