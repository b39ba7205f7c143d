import type { Records } from '../../records.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { isInRoom } from './chatPlaces.ts';
import { readsRoom } from './readsRoom.ts';
import { countUnread, unreadMessages } from './unread.ts';

/** The number on "Chats". A room that somebody followed and may not read any more, such as a new guest, has no part in it. */
export function totalUnread(records: Records, me: CompanyUserRow): number {
  const unread = unreadMessages(records, me);
  const chatPlaces = records.chatPlaces.filter(
    (place) =>
      place.company_user_id === me.id &&
      place.follows &&
      unread.some(isInRoom(place)) &&
      readsRoom(place, { records, me }),
  );
  return countUnread({ ...records, chatPlaces }, me);
}
