import type { Socket } from 'socket.io-client';
import { getToken, readSession } from '../session/session.ts';

/** Who was signed in when a socket last connected. */
const madeBy = new WeakMap<Socket, number | undefined>();

/** Lets every connection of a socket carry the token that is valid at that moment. */
export function signConnections(socket: Socket): void {
  socket.auth = (send) => {
    madeBy.set(socket, readSession()?.user_id);
    send({ token: getToken() });
  };
}

/** Connects anew when somebody else, or nobody, was signed in at the time: a connection keeps the token that it began with. */
export function connectAs(socket: Socket, userId: number | undefined): void {
  if (madeBy.has(socket) && madeBy.get(socket) !== userId) socket.disconnect().connect();
}
