/*
 * Runs useTyping and useTypingByRoom on a fake socket with fake timers, and draws TypingIndicator
 * by itself at the end. Panel and Tabs are two components that share rooms through the same
 * socket. Events of the server go in through its `emit`, what the hooks tell the server piles up
 * in `sent`, and time passes only where a test advances it.
 */
import { act, render, screen } from '@testing-library/react';
import { EventEmitter } from 'node:events';
import { type ReactNode, useEffect } from 'react';
import type { Socket } from 'socket.io-client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SocketContext } from '#core/realtime/useSocket.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { ME } from '#testing/samples/person.ts';
import type { LiveRoom } from './liveRoom.ts';
import { TypingIndicator } from './TypingIndicator.tsx';
import { useTyping } from './useTyping.ts';
import { useTypingByRoom } from './useTypingByRoom.ts';

class FakeSocket extends EventEmitter {
  connected = true;
  readonly sent: string[] = [];
  /**
   * One emitter plays both directions: "user-typing" and "connect" reach the listeners as if the
   * server had sent them, and any other name is recorded as a message to the server.
   */
  override emit(name: string, content?: unknown) {
    if (name !== 'user-typing' && name !== 'connect') {
      this.sent.push(`${name} ${(content as LiveRoom).chatId}`);
      return true;
    }
    return super.emit(name, content);
  }
}

let socket: FakeSocket;
let typing: ReturnType<typeof useTyping>;
const drawn = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  // A new socket also brings a new TypingRooms, since typingRoomsOn keeps one for each socket; no
  // room or timer is carried over from the test before.
  socket = new FakeSocket();
  drawn.mockClear();
});
afterEach(() => vi.useRealTimers());

const app = (children: ReactNode) => <SocketContext value={socket as unknown as Socket}>{children}</SocketContext>;

function Panel({ room }: { readonly room: string }) {
  const shown = useTyping('task', room);
  // Hands the functions of the latest drawing to the test. `void` matters: without it the effect
  // would return an object, where React expects a cleanup function or nothing.
  useEffect(() => void (typing = shown));
  return <p>Panel: {shown.typingUsers.map(({ userName }) => userName).join()}</p>;
}
function Tabs({ rooms }: { readonly rooms: readonly LiveRoom[] }) {
  const byRoom = useTypingByRoom(rooms);
  drawn();
  return (
    <p>Tabs: {[...byRoom].map(([key, users]) => `${key} ${users.map(({ userName }) => userName).join()}`).join()}</p>
  );
}
const rooms = (...ids: string[]) => ids.map((chatId) => ({ chatType: 'task', chatId }) as const);
/**
 * One array for every drawing, because a new one makes useTypingByRoom take hold of its rooms
 * again.
 */
const both = rooms('t-0', 't-1');

const type = (userId: number, chatId: string, isTyping = true) =>
  act(async () => socket.emit('user-typing', { chatType: 'task', chatId, userId, userName: `#${userId}`, isTyping }));
const wait = (ms: number) => act(async () => vi.advanceTimersByTime(ms));
const texts = () => screen.getAllByText(/^(Panel|Tabs):/).map(({ textContent }) => textContent);

test('panel and tabs share their rooms, which are joined on each connection and left by the last', async () => {
  socket.connected = false;
  const { rerender } = renderInApp(app([<Panel key="panel" room="t-0" />, <Tabs key="tabs" rooms={both} />]));
  expect(socket.sent).toEqual([]);
  // Rooms held while there is no connection are only remembered, then joined on "connect". The
  // second pass is a reconnection, after which the server must be told again.
  for (let connection = 1; connection <= 2; connection += 1) {
    socket.connected = true;
    socket.sent.length = 0;
    socket.emit('connect');
    expect(socket.sent).toEqual(['join-chat t-0', 'join-chat t-1']);
  }

  socket.sent.length = 0;
  // Old effects are cleaned up before new ones run, so for a moment nobody holds t-1. Leaving
  // waits for a microtask, by which time it is held again; hence there is neither a leave nor a
  // join for it.
  await act(async () =>
    rerender(app([<Panel key="panel" room="t-1" />, <Tabs key="tabs" rooms={rooms('t-1', 't-2')} />])),
  );
  expect(socket.sent).toEqual(['join-chat t-2', 'leave-chat t-0']);
  await act(async () => rerender(app(<Panel key="panel" room="t-1" />)));
  expect(socket.sent.slice(2)).toEqual(['leave-chat t-2']);
});

test('who types is listed until they stop or nothing more is heard of them', async () => {
  renderInApp(app([<Panel key="panel" room="t-0" />, <Tabs key="tabs" rooms={both} />]));
  // Neither the viewer's own typing nor typing in a room that was not joined may draw the tabs
  // again.
  await type(ME, 't-0');
  await type(2, 't-9');
  expect(drawn).toHaveBeenCalledOnce();

  await type(2, 't-0');
  await type(3, 't-0');
  await type(2, 't-1');
  expect(texts()).toEqual(['Panel: #2,#3', 'Tabs: task:t-0 #2,#3,task:t-1 #2']);
  await wait(2000);
  const before = drawn.mock.calls.length;
  // A stop takes effect after 400 ms, and the new start comes before that, so nothing is drawn.
  await type(2, 't-0', false);
  await type(2, 't-0');
  expect(drawn).toHaveBeenCalledTimes(before);
  await type(2, 't-1', false);
  // Now at 3000 ms, person 3 has expired without a stop, and person 2 has left t-1 after the
  // pause. In t-0 person 2 began again at 2000 ms and so lasts until 5000.
  await wait(1000);
  expect(texts()).toEqual(['Panel: #2', 'Tabs: task:t-0 #2']);
  await wait(2000);
  expect(texts()).toEqual(['Panel: ', 'Tabs: ']);
});

test('typing is told once, ends after two seconds or on sending, and belongs to the room where it began', async () => {
  const { rerender, unmount } = renderInApp(app(<Panel room="t-0" />));
  socket.sent.length = 0;
  // Nothing was announced yet, so this sends nothing.
  typing.stopTyping();
  typing.startTyping();
  await wait(1500);
  // Within the two seconds a further call neither sends nor prolongs: the stop still comes at 2000
  // ms.
  typing.startTyping();
  expect(socket.sent).toEqual(['typing-start t-0']);
  await wait(500);
  typing.startTyping();
  typing.stopTyping();
  typing.startTyping();
  expect(socket.sent.slice(1)).toEqual(['typing-stop t-0', 'typing-start t-0', 'typing-stop t-0', 'typing-start t-0']);

  // The announcement under way remembers its own room, so its stop goes to t-0 although the panel
  // now shows t-1.
  await act(async () => rerender(app(<Panel room="t-1" />)));
  socket.sent.length = 0;
  await wait(2000);
  typing.startTyping();
  // Unmounting clears the timer without sending a stop; the wait after it proves that none
  // follows. For the others, the expiry in TypingRooms ends the typing.
  await act(async () => unmount());
  await wait(5000);
  expect(socket.sent).toEqual(['typing-stop t-0', 'typing-start t-1', 'leave-chat t-1']);
});

// The letters of the avatars run into the sentence: "TPSTheo and 4 others" is three circles, then
// the text for five names.
test.each([
  [[], '', 0],
  [['Theo Okafor'], 'TTheo Okafor is typing', 1],
  [['Theo', '李 雷'], 'T李Theo and 李 雷 are typing', 2],
  [['Theo', 'Priya', 'Sam', 'Ana', ''], 'TPSTheo and 4 others are typing', 3],
  [[''], '? is typing', 1],
])('%j are named', (names, text, circles) => {
  const typingUsers = names.map((userName, userId) => ({ userId, userName }));
  const { container } = render(<TypingIndicator typingUsers={typingUsers} />);
  expect(container.textContent).toBe(text);
  expect(container.querySelectorAll('.tlm-avatar')).toHaveLength(circles);
});
