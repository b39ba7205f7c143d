import type { Id } from '../lib/sameId.ts';
import type { ChatType, RoomId } from '../records/chat.ts';
import type { ChatEvent } from './events.ts';

interface Room {
  readonly chatType: ChatType;
  readonly chatId: Id | undefined;
  readonly roomType: RoomId;
}

/** Answers whether the person has the newest messages of a room before them. */
export type RoomReader = (room: Room) => boolean;

const readers = new Set<RoomReader>();

/** Messages that come where the person is reading need no notice. Returns what ends it. */
export function watchReader(reader: RoomReader): () => void {
  readers.add(reader);
  return () => void readers.delete(reader);
}

const CHATS: Readonly<Record<string, readonly [ChatType, 'task_id' | 'project_id' | 'invoice_id' | 'chat_id']>> = {
  TASK_MESSAGE: ['task', 'task_id'],
  PROJECT_MESSAGE: ['project', 'project_id'],
  INVOICE_MESSAGE: ['invoice', 'invoice_id'],
  DIRECT_CHAT_MESSAGE: ['direct', 'chat_id'],
};

/** Whether an event brings a message to where the person is reading. */
export function isBeingRead(event: ChatEvent): boolean {
  const chat = CHATS[event.item_type];
  if (!chat || !document.hasFocus()) return false;
  const [chatType, idField] = chat;
  const room = { chatType, chatId: event[idField] ?? undefined, roomType: event.room_type ?? event.roomType ?? 0 };
  return [...readers].some((reads) => reads(room));
}
