/*
 * Renders the reading hook with samples of two rooms and checks which messages count as read when
 * a room opens, when counts arrive late and when another room is shown. The conversation holds the
 * messages of both rooms from the start, while props decide which room is on show. Each check
 * compares message times with the hook's current boundary.
 */
import { renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { messageAt } from '#testing/samples/chatPanel.ts';
import { ME } from '#testing/samples/person.ts';
import { useReading } from './useReading.ts';

test('a room whose own receipt is there opens before the counts are, which then tell of the other rooms alone', () => {
  // Both rooms have messages at the same minutes, so a boundary taken from the wrong room's
  // receipt would show as a different pattern.
  const rooms = [0, 1].map((roomType) => ({
    roomType,
    name: `${roomType}`,
    users: [],
    messages: [0, 1, 2].map((minute) => messageAt(minute, { id: `${roomType}-${minute}`, room_type: roomType })),
  }));
  const messages = new Map(rooms.map(({ roomType, messages: own }) => [`${roomType}`, own]));
  const { result, rerender } = renderHook(
    ({ shown, unread }: { shown: number; unread: 'pending' | { unread_by_room: Record<string, number> } }) =>
      useReading({
        chat: 'project p1',
        type: 'project',
        room: rooms[shown],
        rooms,
        conversation: { isLoading: false, messages },
        receipts: { receipts: [], isLoading: false, lastSeenId: '0-1', markAsSeen: () => undefined },
        unread,
        viewerId: ME,
      }),
    { initialProps: { shown: 0, unread: 'pending' } },
  );
  // Reads the hook's result at each call, so it also serves after a rerender. A message exactly at
  // the boundary counts as read.
  const readTo = (id: string) => [0, 1, 2].map((at) => messages.get(id)![at]!.timestamp! <= result.current.upTo);
  // The receipt names the second message of room 0. In a project that is enough to open the room
  // while the counts are still pending.
  expect([result.current.isPending, readTo('0')]).toEqual([false, [true, true, false]]);
  // The counts are here now, yet the boundary of the open room was settled on their arrival and
  // must not move.
  rerender({ shown: 0, unread: { unread_by_room: { 1: 2 } } });
  expect(readTo('0')).toEqual([true, true, false]);
  // Room 1 has two unread out of three, so only its first message is read. The receipt's minute
  // would have covered two.
  rerender({ shown: 1, unread: { unread_by_room: { 1: 2 } } });
  expect(readTo('1')).toEqual([true, false, false]);
});

test('a room that is known only after its chat has opened begins its new messages where the counts say', () => {
  const roomOf = (roomType: number, minutes: readonly number[]) => ({
    roomType,
    name: `${roomType}`,
    users: [],
    messages: minutes.map((minute) => messageAt(minute, { id: `${roomType}-${minute}`, room_type: roomType })),
  });
  // The client room has messages at minutes 2 to 4, all later than those of the team room that is
  // shown first.
  const [team, client] = [roomOf(0, [0, 1]), roomOf(1, [2, 3, 4])];
  const messages = new Map([team, client].map((room) => [`${room.roomType}`, room.messages]));
  const { result, rerender } = renderHook(
    ({ rooms }) =>
      useReading({
        chat: 'project p1',
        type: 'project',
        room: rooms.at(-1),
        rooms,
        conversation: { isLoading: false, messages },
        receipts: { receipts: [], isLoading: false, lastSeenId: undefined, markAsSeen: () => undefined },
        unread: { unread_by_room: { 1: 2 } },
        viewerId: ME,
      }),
    { initialProps: { rooms: [team] } },
  );
  // The last room is the one on show, so this also switches to the client room. Its count of 2
  // leaves one of three messages read.
  rerender({ rooms: [team, client] });
  expect(client.messages.map((message) => message.timestamp! <= result.current.upTo)).toEqual([true, false, false]);
});
