/*
 * Checks that one notice reaches both the toast in the page and the system's own notification, and
 * that each leads to the right place. The toast is seen through a subscriber, whose received
 * `open` the tests call by hand in place of a click. The system side is seen through a stubbed
 * `ipc` bridge, which goes first when present, or else through a stubbed `Notification` class.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { subscribeToNotifications } from '../notify.ts';
import { clearPersonalState } from '../session/personalState.ts';
import { createAppStore } from '../store/createAppStore.ts';
import type { Notice } from './notices.ts';
import { showNotice } from './showNotice.ts';

const notified = vi.fn();
subscribeToNotifications(notified);

const notice: Notice = { title: 'Logo', body: 'Hi', target: { link: '/?task_id=t', projectId: 'p' } };
const store = createAppStore();
const Native = Object.assign(vi.fn(), { permission: 'granted' });
const close = vi.fn();
/**
 * A real EventTarget, so that the listeners which the code under test adds do run on
 * `dispatchEvent`.
 */
const clicks = Object.assign(new EventTarget(), { close });

beforeEach(() => {
  notified.mockReset();
  // A plain function, because it is called with `new`: a constructor that returns an object makes
  // `new` yield that object, here `clicks`.
  Native.mockReset().mockImplementation(function () {
    return clicks;
  });
  vi.stubGlobal('Notification', Native);
});

test('the desktop shows it when it can', () => {
  const showNotification = vi.fn();
  vi.stubGlobal('ipc', { showNotification });
  showNotice(store, notice);
  expect(showNotification).toHaveBeenCalledWith('Logo', 'Hi', notice.target);
  expect(Native).not.toHaveBeenCalled();
  notified.mock.lastCall?.[0].open();
  expect(store.now().currentView).toMatchObject({ type: 'project', id: 'p' });
});

test('a message of somebody opens their chat', () => {
  // The target is replaced whole. A `projectId` left over from `notice` would win over the chat,
  // as the project is tried first.
  showNotice(store, { ...notice, target: { type: 'direct_chat', chatId: 7 } });
  notified.mock.lastCall?.[0].open();
  expect(store.now()).toMatchObject({ chatDrawerOpen: true, selectedDirectChatId: '7' });
});

test('a request for a vault leads to where it is answered', () => {
  const opened = vi.fn();
  window.addEventListener('open-vault', opened, { once: true });
  showNotice(store, { ...notice, target: { link: '/vault', type: 'VAULT_ACCESS_REQUEST' } });
  notified.mock.lastCall?.[0].open();
  expect(opened).toHaveBeenCalledOnce();
});

test('a browser shows it with leave, and opens its link in a window without access to ours', () => {
  const open = vi.fn();
  vi.stubGlobal('open', open);
  showNotice(store, notice);
  expect(Native).toHaveBeenCalledWith('Logo', { body: 'Hi', icon: '/apple-touch-icon.png' });
  // Without `cancelable`, `preventDefault` would have no effect and `defaultPrevented` would stay
  // false.
  const click = new Event('click', { cancelable: true });
  clicks.dispatchEvent(click);
  expect(click.defaultPrevented).toBe(true);
  expect(open).toHaveBeenCalledWith(`${location.origin}/?task_id=t`, '_blank', 'noopener,noreferrer');
  // Every stubbed notification is the same `clicks` object, and a Set holds it once, so clearing
  // closes it once however many notices were shown.
  clearPersonalState();
  expect(close).toHaveBeenCalledOnce();

  vi.stubGlobal('Notification', Object.assign(vi.fn(), { permission: 'default' }));
  showNotice(store, notice);
  expect(Notification).not.toHaveBeenCalled();
});

// Only an explicit `false` hides the text: with the setting undefined, a direct chat still says
// "Hi". TASK_CLOSED is no chat, so the setting does not touch it.
test.each([
  ['task_message', false, 'New message'],
  ['project_message', false, 'New message'],
  ['invoice_message', false, 'New message'],
  ['direct_chat', false, 'New message'],
  ['direct_chat', undefined, 'Hi'],
  ['TASK_CLOSED', false, 'Hi'],
])('a %s says outside of the app, with the text of chats shown there: %s, "%s"', (type, isShown, body) => {
  const own = createAppStore({ companySettings: { show_chat_in_notifications: isShown } });
  const told = { ...notice, target: { type } };
  showNotice(own, told);
  expect(Native).toHaveBeenLastCalledWith('Logo', expect.objectContaining({ body }));
  const showNotification = vi.fn();
  vi.stubGlobal('ipc', { showNotification });
  showNotice(own, told);
  expect(showNotification).toHaveBeenCalledWith('Logo', body, told.target);
  expect(notified).toHaveBeenLastCalledWith(expect.objectContaining({ body: 'Hi' }));
});

test('the toast shows whatever becomes of the notification', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  // The toast goes out before the system notification is tried, and the error thrown here is
  // caught there.
  Native.mockImplementation(() => {
    throw new TypeError('Illegal constructor');
  });
  showNotice(store, { ...notice, target: {} });
  expect(notified).toHaveBeenCalledWith({ kind: 'news', title: 'Logo', body: 'Hi' });
});
