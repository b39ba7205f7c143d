/*
 * Runs followUserRoom against a fake socket, with a real store and a real session, while the two
 * services that ask the server are mocked. A test plays the network by hand: it connects, refuses
 * or ends the connection, then looks at the tokens sent, the rooms joined and the questions asked.
 * The store is shared by all tests, and the setup puts back only the unread number in it, so
 * timers and flags that one test sets are still there in the next.
 */
import { EventEmitter } from 'node:events';
import type { Socket } from 'socket.io-client';
import { beforeEach, expect, test, vi } from 'vitest';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { getTimers } from '../services/timers.ts';
import { getUnreadCounts } from '../services/unreadCounts.ts';
import { endSession, renewTokens, startSession } from '../session/session.ts';
import { createAppStore } from '../store/createAppStore.ts';
import { followUserRoom } from './followUserRoom.ts';
import { signConnections } from './signConnections.ts';

vi.mock('../services/unreadCounts.ts', () => ({ getUnreadCounts: vi.fn() }));
vi.mock('../services/timers.ts', () => ({ getTimers: vi.fn() }));

/**
 * Starts as a socket that is not connected but still trying by itself, which is what `active`
 * means to followUserRoom.
 */
class FakeSocket extends EventEmitter {
  connected = false;
  active = true;
  /** The token of each connection. */
  readonly tokens: unknown[] = [];
  readonly joined: number[] = [];
  declare auth: (send: (auth: { token?: string }) => void) => void;
  constructor() {
    super();
    // What the page sends and what it hears go through the same emitter, so this listener stands
    // where the server would be.
    this.on('join-user-room', ({ userId }: { userId: number }) => this.joined.push(userId));
  }
  connect() {
    // The auth function has to be set before the first connection, which signConnections does in
    // the setup. It is asked anew on each connection, so a renewed token shows up here.
    this.auth(({ token }) => this.tokens.push(token));
    this.connected = this.active = true;
    this.emit('connect');
    return this;
  }
  /**
   * No event comes from this by itself; a test emits the one it needs, with its reason.
   */
  disconnect() {
    this.connected = this.active = false;
    return this;
  }
}

const counts = { success: true, total_unread_messages: 4, unread_notification_exist: true } as const;
/**
 * Tests put this timer into the store as running, so its paused state can only have come from the
 * mocked answer.
 */
const stopped = sampleTimer({ id: 7, status: 'paused' });
let socket: FakeSocket;
const store = createAppStore();
const follow = (userId?: number) => followUserRoom(socket as unknown as Socket, userId, store);

beforeEach(() => {
  startSession(sampleUserData({ access_token: 'first', refresh_token: 'refresh' }));
  // The reset also drops implementations that an earlier test left behind, not just the calls.
  vi.mocked(getUnreadCounts).mockReset().mockResolvedValue(counts);
  vi.mocked(getTimers)
    .mockReset()
    .mockResolvedValue({ success: true, timers: [stopped], other_timers: [] });
  store.setItem('unreadNumMessages', 0);
  socket = new FakeSocket();
  signConnections(socket as unknown as Socket);
});

// The first connection finds isBehind false and asks for no counts; the second finds it true.
// Timer 6 is absent from the answer and so leaves the list, and after stop() a third connection
// adds no join.
test('every connection joins the room, and one after a loss asks what was missed', async () => {
  const stoppedLongAgo = sampleTimer({ id: 6, status: 'running' });
  store.setItem('timers', [{ ...stopped, status: 'running' }, stoppedLongAgo]);
  const stop = follow(1);
  socket.connect();
  expect(getUnreadCounts).not.toHaveBeenCalled();
  socket.connect();
  await vi.waitFor(() => expect(store.now()).toMatchObject({ unreadNumMessages: 4, unreadNotificationExist: true }));
  expect(store.now().timers).toEqual([stopped]);
  stop();
  socket.connect();
  expect(socket.joined).toEqual([1, 1]);
});

// No connect event will come for a connection that is already there, so the join must happen
// within follow itself.
test('a connection older than the sign-in joins at once, and its next one counts as a reconnection', () => {
  socket.connect();
  follow(1);
  expect(socket.joined).toEqual([1]);
  socket.connect();
  expect(getUnreadCounts).toHaveBeenCalledOnce();
});

// The socket is still active after this error, so nothing connects it by hand; the error merely
// marks the page as behind.
test('a first connection that had to be tried again asks for what the start of the page may have missed', () => {
  follow(1);
  socket.emit('connect_error', new Error('xhr poll error'));
  socket.connect();
  expect(getTimers).toHaveBeenCalledOnce();
});

// Nothing was lost here, so the counts are not asked for. The timers are, because they were loaded
// before the page could hear of changes.
test('a first connection that comes after the timers asks for what was started and stopped in between', async () => {
  store.setItem('isTimersInitialLoading', false);
  store.setItem('timers', [{ ...stopped, status: 'running' }]);
  follow(1);
  socket.connect();
  await vi.waitFor(() => expect(store.now().timers).toEqual([stopped]));
  expect(getUnreadCounts).not.toHaveBeenCalled();
});

// The number goes from 0 to 4 while the answer says 3. The number differs from the one noted
// before the question, so the answer is thrown away and a second question brings 4.
test('news that arrives while the server counts is not taken back by an older answer', async () => {
  socket.connect();
  vi.mocked(getUnreadCounts).mockImplementationOnce(async () => {
    store.setItem('unreadNumMessages', 4);
    return { ...counts, total_unread_messages: 3 };
  });
  follow(1);
  socket.connect();
  await vi.waitFor(() => expect(getUnreadCounts).toHaveBeenCalledTimes(2));
  expect(store.now().unreadNumMessages).toBe(4);
});

test('an answer that comes after the sign-out is dropped', async () => {
  socket.connect();
  follow(1);
  socket.connect();
  endSession();
  // Waiting for the answer and one more turn lets loadUnreadCounts get past its own await;
  // otherwise the 0 below would prove nothing.
  await vi.mocked(getUnreadCounts).mock.results[0]?.value;
  await Promise.resolve();
  expect(store.now().unreadNumMessages).toBe(0);
});

// Following the same person twice keeps the one connection but joins twice. Signing out connects
// again without a token and joins no room, and person 2 then gets a third connection.
test('whoever signs in or out gets a connection of their own', () => {
  socket.connect();
  follow(1)();
  follow(1)();
  expect(socket.tokens).toEqual(['first']);
  endSession();
  follow(undefined)();
  startSession(sampleUserData({ user_id: 2, access_token: 'second' }));
  follow(2);
  expect(socket.tokens).toEqual(['first', undefined, 'second']);
  expect(socket.joined).toEqual([1, 1, 2]);
});

// Both ways leave the socket inactive, so comeAgain has to connect it. The token changes from
// 'first' to 'renewed' while the counts are asked for, which is why the wait of 30 seconds is
// skipped.
test.each([
  ['refuses the token', 'connect_error', new Error('Unauthenticated.')],
  ['ends the connection', 'disconnect', 'io server disconnect'],
])('when the server %s, the page comes again with a new one', async (_, event, reason) => {
  socket.connect();
  follow(1);
  vi.mocked(getUnreadCounts).mockImplementation(() => {
    renewTokens('refresh', { access_token: 'renewed' });
    return Promise.resolve(counts);
  });
  socket.disconnect().emit(event, reason);
  await vi.waitFor(() => expect(socket.tokens).toEqual(['first', 'renewed']));
  expect(socket.joined).toEqual([1, 1]);
});
