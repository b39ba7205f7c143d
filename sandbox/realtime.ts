import type { Server as HttpServer } from 'node:http';
import { Server } from 'socket.io';
import type { LiveEvent } from './call.ts';
import { isFromHere } from './isFromHere.ts';

export const SOCKET_PATH = '/tallowmere-api-socket-server';

export interface Realtime {
  notify(userIds: readonly number[], event: LiveEvent): void;
  notifyOfTimer(userIds: readonly number[], timer: object): void;
  /** How many pages are in a person's room now. */
  listening(userId: number): number;
  close(): Promise<void>;
}

const userRoom = (userId: unknown) => `user:${String(userId)}`;
const chatRoom = (type: unknown, id: unknown) => `chat:${String(type)}:${String(id)}`;

interface ChatSignal {
  readonly chatType: string;
  readonly chatId: string | number;
  readonly userId?: number;
  readonly userName?: string;
  readonly userColor?: string;
}

export function startRealtime(http: HttpServer): Realtime {
  const io = new Server(http, {
    path: `${SOCKET_PATH}/socket.io`,
    cors: { origin: true },
    serveClient: false,
    allowRequest: ({ headers: { host, origin } }, allow) => allow(null, isFromHere(host, origin)),
  });

  io.on('connection', (socket) => {
    // An error in a listener would end the server, so a signal without its record is dropped here.
    socket.use(([, signal], next) => void (signal instanceof Object && next()));
    socket.on('join-user-room', ({ userId }: { userId: number }) => {
      // Whoever signs in later on the same page leaves the former person's room.
      for (const room of socket.rooms) if (room.startsWith('user:')) void socket.leave(room);
      void socket.join(userRoom(userId));
    });
    socket.on('join-chat', (chat: ChatSignal) => void socket.join(chatRoom(chat.chatType, chat.chatId)));
    socket.on('leave-chat', (chat: ChatSignal) => void socket.leave(chatRoom(chat.chatType, chat.chatId)));
    for (const [signal, isTyping] of [
      ['typing-start', true],
      ['typing-stop', false],
    ] as const) {
      socket.on(signal, (typing: ChatSignal) => {
        socket.to(chatRoom(typing.chatType, typing.chatId)).emit('user-typing', { ...typing, isTyping });
      });
    }
  });

  const to = (userIds: readonly number[]) => io.to(userIds.map(userRoom));
  return {
    notify: (userIds, event) => void (userIds.length && to(userIds).emit('chat-message', { data: event })),
    notifyOfTimer: (userIds, timer) => void (userIds.length && to(userIds).emit('timer-update', { timer })),
    listening: (userId) => io.sockets.adapter.rooms.get(userRoom(userId))?.size ?? 0,
    close: () => io.close(),
  };
}
