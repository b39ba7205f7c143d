import { useEffect, useEffectEvent, useRef } from 'react';
import { startStopwatch } from '#core/lib/clock.ts';
import { onListening } from '#core/realtime/onListening.ts';
import { useSocket } from '#core/realtime/useSocket.ts';
import { type RefetchOptions, useRefetchOnReturn } from './useRefetchOnReturn.ts';

/** Milliseconds that a long list does with live events alone. */
const LASTS = 10 * 60_000;

interface CatchUpOptions extends RefetchOptions {
  /**
   * For lists that take long to load: another value after each load, none when that failed. Who returns sees the former
   * one for ten minutes, as long as events come.
   */
  readonly lastLoad?: unknown;
  /** In its place, where the caller didn't load the list: a stopwatch that began then. */
  readonly sinceLoad?: (() => number) | undefined;
}

/**
 * For what live events keep current: calls back when some may have passed the page by, which is after a lost connection
 * and when somebody returns after a while. New ones come by then, so nothing falls in between.
 */
export function useCatchUp(callback: () => void, { lastLoad, sinceLoad, ...onReturn }: CatchUpOptions = {}): void {
  const socket = useSocket();
  const catchUp = useEffectEvent(callback);
  const sinceOwnLoad = useRef<() => number>(undefined);
  useEffect(() => void (sinceOwnLoad.current = lastLoad === undefined ? undefined : startStopwatch()), [lastLoad]);
  useRefetchOnReturn(() => {
    const age = (sinceLoad ?? sinceOwnLoad.current)?.();
    const isFresh = socket?.connected && age !== undefined && age < LASTS;
    if (!isFresh) callback();
  }, onReturn);
  useEffect(() => {
    const online = () => catchUp(); // the connection outlives a short break, but requests don't
    window.addEventListener('online', online);
    return () => window.removeEventListener('online', online);
  }, []);
  useEffect(() => {
    if (!socket) return;
    let isBehind = false;
    const lost = () => void (isBehind = true);
    const connected = () => {
      if (isBehind) catchUp();
      isBehind = false;
    };
    socket.on('disconnect', lost);
    socket.on('connect_error', lost);
    const stop = onListening(socket, connected);
    return () => {
      stop();
      socket.off('disconnect', lost);
      socket.off('connect_error', lost);
    };
  }, [socket]);
}
