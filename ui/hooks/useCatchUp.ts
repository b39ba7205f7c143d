import { useEffect, useEffectEvent } from 'react';
import { onListening } from '#core/realtime/onListening.ts';
import { useSocket } from '#core/realtime/useSocket.ts';
import { type RefetchOptions, useRefetchOnReturn } from './useRefetchOnReturn.ts';

/**
 * For what live events keep current: calls back when some may have passed the page by, which is after a lost connection
 * and when somebody returns after a while. New ones come by then, so nothing falls in between.
 */
export function useCatchUp(callback: () => void, onReturn?: RefetchOptions): void {
  const socket = useSocket();
  const catchUp = useEffectEvent(callback);
  useRefetchOnReturn(callback, onReturn);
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
