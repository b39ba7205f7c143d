/*
 * Signs a demo user in, opens a socket with the session's token and collects two kinds of pushes
 * in one list, which the caller holds while it fills.
 */
import { io } from 'socket.io-client';
import type { LiveEvent } from './call.ts';
import { SOCKET_PATH } from './realtime.ts';
import { askWith } from './signIn.ts';
import type { Sandbox } from './startSandbox.ts';

/** Lets a test hear what the server pushes to a person's page. The list grows until the server closes. */
export async function listen(server: Sandbox, userId: number): Promise<readonly LiveEvent[]> {
  const heard: LiveEvent[] = [];
  const session = await askWith(server)('POST login', { email: `user${userId}@demo.test`, password: 'demo-Pass1' });
  const socket = io(server.url, {
    path: `${SOCKET_PATH}/socket.io`,
    transports: ['websocket'],
    reconnection: false,
    auth: { token: session.access_token },
  });
  socket.on('chat-message', ({ data }: { data: LiveEvent }) => void heard.push(data));
  socket.on('timer-update', (push: object) => void heard.push({ item_type: 'timer-update', ...push }));
  socket.emit('join-user-room', { userId });
  // Joining takes effect on the server some time after emit returns. Without this wait, a push
  // made right after listen could be missed.
  while (server.listening(userId) === 0) await new Promise((done) => setTimeout(done, 5));
  return heard;
}
