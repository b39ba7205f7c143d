import { useEffect, useEffectEvent } from 'react';
import { useSocket } from '#core/realtime/useSocket.ts';

/** Calls back when the server can probably be reached again, to make up for what failed or was missed meanwhile. */
export function useReconnect(callback: () => void): void {
  const socket = useSocket();
  const onReconnect = useEffectEvent(callback);
  useEffect(() => {
    const reconnected = () => onReconnect();
    socket?.io.on('reconnect', reconnected);
    window.addEventListener('online', reconnected); // the socket outlives a short break
    return () => {
      socket?.io.off('reconnect', reconnected);
      window.removeEventListener('online', reconnected);
    };
  }, [socket]);
}
