/*
 * Sends pushes through receiveEvents with a bare emitter as the socket and a real store behind it.
 * Animation frames are collected in an array instead of being run, so a test decides when queued
 * events get their turn and can change the session or the page in between. Together the tests hold
 * the queue to its promises: order, no loss, one drawing in a frame, and nothing handed to the
 * wrong person.
 */
import { act, cleanup, render } from '@testing-library/react';
import { EventEmitter } from 'node:events';
import type { Socket } from 'socket.io-client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { subscribeToNotifications } from '../notify.ts';
import { createAppStore, type AppStore } from '../store/createAppStore.ts';
import { dropTimer } from '../store/deletedTimers.ts';
import { StoreProvider } from '../store/StoreProvider.tsx';
import { useAppContext, useStoreEvent } from '../store/useAppContext.ts';
import { receiveEvents } from './receiveEvents.ts';

const notified = vi.fn();
// Subscribed once for all tests and not reset here, so the test of a notice looks at the last
// call.
subscribeToNotifications(notified);

let store: AppStore;
let socket: EventEmitter;
let stop: () => void;
let frames: FrameRequestCallback[];
/**
 * The array is emptied before its callbacks run, so a frame they ask for waits for the next call.
 * Inside act, React finishes drawing before the test goes on.
 */
const nextFrame = () => act(() => frames.splice(0).forEach((run) => run(0)));

beforeEach(() => {
  frames = [];
  // The new length that push returns serves as the frame's handle.
  vi.stubGlobal('requestAnimationFrame', (run: FrameRequestCallback) => frames.push(run));
  store = createAppStore({
    userData: sampleUserData(),
    tasks: [sampleTask({ id: 't', num_unread_messages: 0 })],
  });
  socket = new EventEmitter();
  stop = receiveEvents(socket as unknown as Socket, store);
});
afterEach(() => {
  stop();
  cleanup();
});

const message = (number: number) => ({ data: { item_type: 'TASK_MESSAGE', task_id: 't', id: String(number) } });

// The events carry no unread row, so each of the 50 adds one to the task's count. The reader is
// drawn with 0 at first and once more with 50, while its listener hears all 50 ids although the
// state keeps just the last message.
test('a burst loses nothing, keeps its order and draws a reader once in a frame', () => {
  const drawn = vi.fn();
  const heard: (string | undefined)[] = [];
  function Reader() {
    drawn(useAppContext().state.tasks[0]?.num_unread_messages);
    useStoreEvent('newMessage', ({ id }) => heard.push(id));
    return null;
  }
  render(
    <StoreProvider store={store}>
      <Reader />
    </StoreProvider>,
  );
  const numbers = Array.from({ length: 50 }, (_, at) => at);
  for (const number of numbers) socket.emit('chat-message', message(number));
  nextFrame();
  expect(drawn.mock.calls).toEqual([[0], [50]]);
  expect(heard).toEqual(numbers.map(String));
});

// The broken ones are a record that is not JSON, a push without any content and a timer push
// without a timer. Timer 7 comes by both kinds of event, so 'second' wins over 'first' and 'third'
// over 'second' only if both share one queue.
test('a broken event stops none of those after it, and timers keep their place among the others', () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const timelog = (notes: string) => ({
    data: { item_type: 'timelog', users_list: [1], value: JSON.stringify({ id: 7, notes }) },
  });
  socket.emit('chat-message', timelog('first'));
  socket.emit('chat-message', { data: { item_type: 'NEW_TASK', new_task: '{broken', users_list: [1] } });
  socket.emit('chat-message');
  socket.emit('timer-update', { timer: { id: 7, notes: 'second' } });
  socket.emit('timer-update', {});
  nextFrame();
  expect(store.now()).toMatchObject({ timers: [{ id: 7, notes: 'second' }], notifications: [] });
  socket.emit('chat-message', timelog('third'));
  nextFrame();
  expect(store.now().timers).toMatchObject([{ notes: 'third' }]);
});

test('a timer that was deleted here does not come back with an event that was on its way', () => {
  const push = (id: number) => socket.emit('timer-update', { timer: { id } });
  push(8);
  push(9);
  nextFrame();
  // This push is still waiting when the timer is dropped, and its turn comes afterwards.
  push(8);
  dropTimer(store, 8);
  nextFrame();
  expect(store.now().timers).toMatchObject([{ id: 9 }]);
});

// The change of visibility runs what was waiting for a frame. After that an event is handled as
// soon as it comes, so no frame is run in this test.
test('a hidden page, which has no frames, waits for none', () => {
  socket.emit('chat-message', message(1));
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  expect(store.now().newMessage?.id).toBe('1');
  socket.emit('chat-message', message(2));
  expect(store.now().newMessage?.id).toBe('2');
});

test('a visible page that gets no frames waits only a moment', () => {
  // Only setTimeout is faked; the collected frames are never run, which leaves the timeout as the
  // one way to the store.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  socket.emit('chat-message', message(1));
  vi.runAllTimers();
  vi.useRealTimers();
  expect(store.now().newMessage?.id).toBe('1');
});

// The first message is dropped at its turn, because person 2 is signed in by then. The second
// comes while nobody is signed in and is not queued at all.
test('what came for one person never reaches the next one', () => {
  socket.emit('chat-message', message(1));
  store.setItem('userData', sampleUserData({ user_id: 2 }));
  nextFrame();
  store.setItem('userData', undefined);
  socket.emit('chat-message', message(2));
  nextFrame();
  expect(store.now().newMessage).toBeUndefined();
});

test('an event that concerns the person is told', () => {
  // This type belongs to no chat, so isBeingRead cannot hold the notice back, whether or not the
  // page has the focus.
  const data = { item_type: 'TASK_CLOSED', task_id: 't', title: 'Logo', message: 'Closed', users_to_notify: [1] };
  socket.emit('chat-message', { data });
  nextFrame();
  const [notification] = notified.mock.lastCall!;
  expect(notification).toMatchObject({ title: 'Logo', body: '"Closed"' });
  notification.open();
  expect(store.now().currentView).toMatchObject({ type: 'task', id: 't', position: 'standalone' });
});
