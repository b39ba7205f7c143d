import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import type { Chat, ChatPlaceRow, ChatRoom, MessageRow } from './chatRecords.ts';

type Writer = Pick<Call, 'records' | 'clock'>;

export const isOfChat =
  ({ chat_type, chat_id }: Chat) =>
  (row: Chat): boolean =>
    row.chat_id === chat_id && row.chat_type === chat_type;

export const isInRoom =
  (room: ChatRoom) =>
  (row: ChatRoom): boolean =>
    row.room_type === room.room_type && isOfChat(room)(row);

/** How far a member has read a room; none when he or she never looked into it. */
export function placeIn(room: ChatRoom, companyUserId: number, { chatPlaces }: Records): ChatPlaceRow | undefined {
  const isHere = isInRoom(room);
  return chatPlaces.find((place) => place.company_user_id === companyUserId && isHere(place));
}

export function followsRoom(room: ChatRoom, companyUserId: number, records: Records): boolean {
  return placeIn(room, companyUserId, records)?.follows ?? false;
}

/** Lets a member hear of a room from now on, which he or she has read up to a message. */
export function followRoom(room: ChatRoom, companyUserId: number, lastSeen: string | null, writer: Writer): void {
  setPlace(room, companyUserId, lastSeen, lastSeen, true, writer);
}

/** The last message of a room that a member has had before them, which its other readers may know. */
export const lastShown = (place: ChatPlaceRow | undefined): string | null =>
  place?.shown_message_id === undefined ? (place?.last_seen_message_id ?? null) : place.shown_message_id;

/** Notes that a member has read a room up to a message. Tells whether that is new. */
export function noteRead(room: ChatRoom, companyUserId: number, lastSeen: string, writer: Writer): boolean {
  const { records } = writer;
  const place = placeIn(room, companyUserId, records);
  if (!isLater(lastSeen, place?.last_seen_message_id, records)) return false;
  setPlace(room, companyUserId, lastSeen, lastShown(place), place?.follows ?? false, writer);
  return true;
}

/** Notes that a member has read up to a message with it before them. Tells whether that is new to the others. */
export function noteShown(message: MessageRow, companyUserId: number, writer: Writer): boolean {
  const { records } = writer;
  const place = placeIn(message, companyUserId, records);
  if (!isLater(message.id, lastShown(place), records)) return false;
  if (place) change(records.chatPlaces, place, { shown_message_id: message.id });
  else setPlace(message, companyUserId, message.id, message.id, false, writer);
  return true;
}

function isLater(id: string, other: string | null | undefined, { messages }: Records): boolean {
  const sentAt = (wanted: string | null | undefined) => messages.find((row) => row.id === wanted)?.timestamp ?? 0;
  return sentAt(id) > sentAt(other);
}

/** Notes that a member has read one message, though not yet those before it. */
export function noteReadAlone(message: MessageRow, companyUserId: number, { records }: Pick<Writer, 'records'>): void {
  const place = placeIn(message, companyUserId, records);
  if (place) change(records.chatPlaces, place, { also_read: [...(place.also_read ?? []), message.id] });
}

function setPlace(
  { chat_type, chat_id, room_type }: ChatRoom,
  company_user_id: number,
  last_seen_message_id: string | null,
  shown_message_id: string | null,
  follows: boolean,
  { records, clock }: Writer,
): void {
  const row: ChatPlaceRow = {
    chat_type,
    chat_id,
    room_type,
    company_user_id,
    follows,
    last_seen_message_id,
    shown_message_id,
    last_seen_at: last_seen_message_id && serverTime(clock.now()),
    also_read: [],
  };
  const place = placeIn(row, company_user_id, records);
  if (place) change(records.chatPlaces, place, row);
  else records.chatPlaces.push(row);
}
