import { createContext, useContext } from 'react';
import type { Socket } from 'socket.io-client';

export const SocketContext = createContext<Socket | undefined>(undefined);

/** The realtime connection; none before it exists and outside its provider. */
export function useSocket(): Socket | undefined {
  return useContext(SocketContext);
}
