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

  /** Whether something may have passed this page by. */
  let isBehind = socket.connected;
  if (isBehind) join();

  function join(): void {
    socket.emit('join-user-room', { userId });
    joinedAs.set(socket, userId!);
  }
  function connected(): void {
    join();
    if (isBehind) {
      void loadUnreadCounts(store);
      void loadTimers(store);
    }
    isBehind = true;
  }
  // What the page asked for at its start may have failed as well.
  const failed = () => void (isBehind = true);
  socket.on('connect', connected);
  socket.on('connect_error', failed);
  return () => {
    socket.off('connect', connected);
    socket.off('connect_error', failed);
  };
}
