import { useMemo, useSyncExternalStore, type ReactNode } from 'react';
import type { Socket } from 'socket.io-client';
import { loadOnDemand } from '../lib/loadOnDemand.ts';
import { whenIdle } from '../lib/whenIdle.ts';
import { loadReceiver } from './loadReceiver.ts';
import { signConnections } from './signConnections.ts';
import { SocketContext } from './useSocket.ts';

interface SocketProviderProps {
  /** Address of the realtime server, or a path on the page's own; none for a page without live updates. */
  readonly url: string | undefined;
  readonly children?: ReactNode;
}

/** Keeps the one realtime connection of the page. */
export function SocketProvider({ url, children }: SocketProviderProps) {
  const connection = useMemo(() => connectionTo(url), [url]);
  const socket = useSyncExternalStore(connection.open, connection.socket);
  return <SocketContext value={socket}>{children}</SocketContext>;
}

/** A connection that exists while the provider is mounted. It begins when the page is drawn. */
function connectionTo(url: string | undefined) {
  let socket: Socket | undefined;

  function open(changed: () => void): () => void {
    if (url === undefined) return () => undefined;
    let isWanted = true;
    const connect = async () => {
      await whenIdle();
      const [{ io }] = await Promise.all([loadOnDemand(() => import('socket.io-client')), loadReceiver()]);
      if (!isWanted) return;
      const { origin, pathname } = new URL(url.startsWith('http') ? url : location.origin + url);
      socket = io(origin, { path: `${pathname.replace(/\/$/, '')}/socket.io` });
      signConnections(socket);
      socket.on('connect', () => console.log('Connected to Socket.IO server.'));
      socket.on('disconnect', () => console.log('Disconnected from Socket.IO server.'));
      changed();
    };
    connect().catch((error: unknown) => console.warn('[Realtime] There are no live updates on this page:', error));
    return () => {
      isWanted = false;
      socket?.disconnect();
      socket = undefined;
    };
  }
  return { open, socket: () => socket };
}
