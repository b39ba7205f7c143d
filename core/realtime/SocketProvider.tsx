import { useMemo, useSyncExternalStore, type ReactNode } from 'react';
import { io, type Socket } from 'socket.io-client';
import { SocketContext } from './useSocket.ts';

interface SocketProviderProps {
  /** Address of the realtime server, or a path on the page's own. */
  readonly url: string;
  readonly children?: ReactNode;
}

/** Keeps the one realtime connection of the page. */
export function SocketProvider({ url, children }: SocketProviderProps) {
  const connection = useMemo(() => connectionTo(url), [url]);
  const socket = useSyncExternalStore(connection.open, connection.socket);
  return <SocketContext value={socket}>{children}</SocketContext>;
}

/** A connection that exists while the provider is mounted. */
function connectionTo(url: string) {
  let socket: Socket | undefined;

  function open(changed: () => void): () => void {
    const { origin, pathname } = new URL(url.startsWith('http') ? url : location.origin + url);
    const opened = io(origin, { path: `${pathname.replace(/\/$/, '')}/socket.io` });
    opened.on('connect', () => console.log('Connected to Socket.IO server.'));
    opened.on('disconnect', () => console.log('Disconnected from Socket.IO server.'));
    socket = opened;
    changed();
    return () => {
      opened.disconnect();
      socket = undefined;
    };
  }
  return { open, socket: () => socket };
}
