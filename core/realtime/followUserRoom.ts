import type { Socket } from 'socket.io-client';
import { getToken } from '../session/session.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { loadTimers } from '../store/loadTimers.ts';
import { loadUnreadCounts } from './loadUnreadCounts.ts';
import { connectAs } from './signConnections.ts';

/** The wait before another try, when the server refused a valid token or none could be had. */
const SECOND_TRY_MS = 30_000;

/** Joins the person's room on every connection, and asks what they missed after a lost one. Returns the end of it. */
export function followUserRoom(socket: Socket, userId: number | undefined, store: AppStore): () => void {
  connectAs(socket, userId);
  if (userId === undefined) return () => undefined;

  let isFollowed = true;
  /** Whether something may have passed this page by. */
  let isBehind = socket.connected;
  const join = () => socket.emit('join-user-room', { userId });
  if (isBehind) join();

  function connected(): void {
    join();
    if (isBehind) void loadUnreadCounts(store);
    // A timer that was started or stopped since they were loaded would be shown wrongly until somebody changes it again.
    if (isBehind || !store.now().isTimersInitialLoading) void loadTimers(store);
    isBehind = true;
  }
  /** After a refusal the socket does not try again by itself. */
  async function comeAgain(): Promise<void> {
    const refused = getToken();
    await loadUnreadCounts(store); // renews the session when its token has run out, and signs out when it has ended
    if (getToken() === refused) await new Promise((next) => setTimeout(next, SECOND_TRY_MS));
    if (isFollowed && !socket.active) socket.connect();
  }
  function failed(): void {
    isBehind = true; // what the page asked for at its start may have failed as well
    if (!socket.active) void comeAgain();
  }
  function disconnected(reason: string): void {
    if (reason === 'io server disconnect') void comeAgain();
  }
  if (!socket.active) failed();
  socket.on('connect', connected);
  socket.on('connect_error', failed);
  socket.on('disconnect', disconnected);
  return () => {
    isFollowed = false;
    socket.off('connect', connected);
    socket.off('connect_error', failed);
    socket.off('disconnect', disconnected);
  };
}
