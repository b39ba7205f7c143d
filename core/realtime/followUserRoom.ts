import type { Socket } from 'socket.io-client';
import type { AppStore } from '../store/createAppStore.ts';
import { loadTimers } from '../store/loadTimers.ts';
import { loadUnreadCounts } from './loadUnreadCounts.ts';

/** Whose room a connection is in. */
const joinedAs = new WeakMap<Socket, number>();

/** Joins the person's room on every connection, and asks what they missed after a lost one. Returns the end of it. */
export function followUserRoom(socket: Socket, userId: number | undefined, store: AppStore): () => void {
  const former = joinedAs.get(socket);
  if (former !== undefined && former !== userId) {
    // The server forgets a room only with its connection, and the former person's events are not for the next one.
    joinedAs.delete(socket);
    socket.disconnect().connect();
  }
  if (userId === undefined) return () => undefined;

  let hasConnected = socket.connected;
  if (hasConnected) join();

  function join(): void {
    socket.emit('join-user-room', { userId });
    joinedAs.set(socket, userId!);
  }
  function connected(): void {
    join();
    if (hasConnected) {
      void loadUnreadCounts(store);
      void loadTimers(store);
    }
    hasConnected = true;
  }
  socket.on('connect', connected);
  return () => void socket.off('connect', connected);
}
