/*
 * Takes `useRoomCounts` through one sitting: rooms are shown in turn, live messages come, and the
 * server tells anew. Tab 101 covers two server rooms, '0' and '101', while tab 201 covers itself.
 */
import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { RoomId } from '#core/records/chat.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { useRoomCounts } from './useRoomCounts.ts';

test('a tab counts what was unread and what has come since, until the person looks', () => {
  const rooms = [101, 201].map((roomType) => ({ roomType, name: '', messages: [], users: [] }));
  const partsOf = (room: RoomId) => (room === 101 ? ['0', '101'] : [String(room)]);
  let told: Readonly<Record<string, number>> = { 101: 1, 201: 2 };
  const { result, rerender, store } = renderHookInApp((live: Record<string, number> = {}) =>
    useRoomCounts(rooms, { told, quiet: { 201: 3 }, live: new Map(Object.entries(live)) }, partsOf),
  );
  const show = (room: number) => act(() => store.setItem('activeChatRoom', room));
  const counts = () => result.current.map(({ unreadCount, quietCount }) => `${unreadCount} ${quietCount}`);

  show(101);
  expect(counts()).toEqual(['0 0', '2 3']);
  rerender({ 0: 1, 201: 1 });
  expect(counts()).toEqual(['0 0', '3 3']);
  show(201);
  rerender({ 0: 1 }); // the conversation forgets what came to the room on show
  expect(counts()).toEqual(['0 0', '0 0']);
  // Tab 101 now has 1 told and 3 live, which makes 4. It had 2 when it was last on show, so 2 are
  // new.
  rerender({ 0: 2, 101: 1 });
  expect(counts()).toEqual(['2 0', '0 0']);
  show(101);
  rerender({ 0: 2, 201: 1 });
  expect(counts()).toEqual(['0 0', '1 0']);

  told = { 201: 4 }; // the server counts the live one as well
  rerender({ 0: 2, 201: 1 });
  expect(counts()).toEqual(['0 0', '4 3']);
  // 4 told and 2 live, less the 1 live message that was there at the telling, make 5.
  rerender({ 0: 2, 201: 2 });
  expect(counts()).toEqual(['0 0', '5 3']);
});
