import type { Socket } from 'socket.io-client';
import { type Id, sameId } from '#core/lib/sameId.ts';
import type { ChatType } from '#core/records/chat.ts';
import { SharedMap } from '#core/store/SharedMap.ts';
import type { TypingUser } from '../chatRoom.ts';
import { type LiveRoom, liveRoomKey } from './liveRoom.ts';

interface TypingEvent extends TypingUser {
  readonly chatType: ChatType;
  readonly chatId: string;
  readonly isTyping: boolean;
}

/** Somebody whose stop never arrives is taken for silent after it. */
const EXPIRY_MS = 3000;
/** Who types on stops every other second, and begins again with the next letter: nobody is to see that. */
const PAUSE_MS = 400;

/** The rooms that a page has joined on one connection, for all who show them, and who is typing there. */
export class TypingRooms {
  /** Everybody but the viewer, in the order in which they began, by `liveRoomKey`. */
  readonly typing = new SharedMap<readonly TypingUser[]>();
  private readonly socket: Socket;
  private readonly holders = new Map<string, number>();
  private readonly joined = new Map<string, LiveRoom>();
  private readonly expiries = new Map<string, ReturnType<typeof setTimeout>>();
  private viewerId: Id | undefined;

  constructor(socket: Socket) {
    this.socket = socket;
    socket.on('connect', () => {
      const rooms = [...this.joined.values()];
      for (const room of rooms) socket.emit('join-chat', room); // a new connection is in no room
    });
    socket.on('user-typing', (event: TypingEvent) => this.receive(event));
  }

  /** Stays in the rooms until the function that it returns is called, and for as long as anybody else holds them. */
  hold(rooms: readonly LiveRoom[], viewerId: Id | undefined): () => void {
    this.viewerId = viewerId;
    for (const room of rooms) {
      const key = liveRoomKey(room);
      this.holders.set(key, (this.holders.get(key) ?? 0) + 1);
      if (this.joined.has(key)) continue;
      this.joined.set(key, room);
      if (this.socket.connected) this.socket.emit('join-chat', room);
    }
    return () => {
      for (const room of rooms) this.holders.set(liveRoomKey(room), this.holders.get(liveRoomKey(room))! - 1);
      // Whoever takes over a room does so at the same time, and must not find it left.
      queueMicrotask(() => rooms.forEach((room) => this.leaveUnheld(room)));
    };
  }

  private leaveUnheld(room: LiveRoom): void {
    const key = liveRoomKey(room);
    if (this.holders.get(key) !== 0) return;
    this.holders.delete(key);
    this.joined.delete(key);
    if (this.socket.connected) this.socket.emit('leave-chat', room);
    for (const { userId } of this.typing.now().get(key) ?? []) this.remove(key, userId);
  }

  private receive(event: TypingEvent): void {
    const { userId, userName, userColor, isTyping } = event;
    const key = liveRoomKey(event);
    if (sameId(userId, this.viewerId) || !this.joined.has(key)) return;
    const there = this.typing.now().get(key) ?? [];
    if (!there.some((user) => sameId(user.userId, userId))) {
      if (!isTyping) return;
      this.typing.set([key, [...there, { userId, userName, userColor }]]);
    }
    const expiry = `${key} ${userId}`;
    clearTimeout(this.expiries.get(expiry));
    this.expiries.set(
      expiry,
      setTimeout(() => this.remove(key, userId), isTyping ? EXPIRY_MS : PAUSE_MS),
    );
  }

  private remove(key: string, userId: Id): void {
    const expiry = `${key} ${userId}`;
    clearTimeout(this.expiries.get(expiry));
    if (!this.expiries.delete(expiry)) return;
    const others = this.typing
      .now()
      .get(key)
      ?.filter((user) => !sameId(user.userId, userId));
    this.typing.set([key, others?.length ? others : undefined]);
  }
}

const bySocket = new WeakMap<Socket, TypingRooms>();

/** The same for everybody on the page. */
export function typingRoomsOn(socket: Socket): TypingRooms {
  const rooms = bySocket.get(socket) ?? new TypingRooms(socket);
  bySocket.set(socket, rooms);
  return rooms;
}
