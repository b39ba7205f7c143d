import type { Socket } from 'socket.io-client';

/**
 * Calls back on every connection once live events come: when the server has got what the page sent at first, which includes
 * that it wants to hear them. Returns the end of it.
 */
export function onListening(socket: Socket, callback: () => void): () => void {
  const { io } = socket;
  const connected = () => void io.engine.once('drain', callback);
  socket.on('connect', connected);
  if (socket.connected && io.engine.writeBuffer.length > 0) connected();
  return () => {
    socket.off('connect', connected);
    io.engine?.off('drain', callback);
  };
}
