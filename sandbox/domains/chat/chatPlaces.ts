import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import type { ChatPlaceRow } from './chatRecords.ts';

export type ChatRoom = Pick<ChatPlaceRow, 'chat_type' | 'chat_id' | 'room_type'>;

/** How far a member has read a room; none when he or she does not follow it. */
export function placeIn(room: ChatRoom, companyUserId: number, { chatPlaces }: Records): ChatPlaceRow | undefined {
  return chatPlaces.find(
    (place) =>
      place.chat_type === room.chat_type &&
      place.chat_id === room.chat_id &&
      place.room_type === room.room_type &&
      place.company_user_id === companyUserId,
  );
}

/** Lets a member follow a room, which he or she has read up to a message. */
export function setPlace(
  { chat_type, chat_id, room_type }: ChatRoom,
  company_user_id: number,
  last_seen_message_id: string | null,
  { records, clock }: Pick<Call, 'records' | 'clock'>,
): void {
  const row: ChatPlaceRow = {
    chat_type,
    chat_id,
    room_type,
    company_user_id,
    last_seen_message_id,
    last_seen_at: last_seen_message_id && serverTime(clock.now()),
  };
  const place = placeIn(row, company_user_id, records);
  if (place) change(records.chatPlaces, place, row);
  else records.chatPlaces.push(row);
}
