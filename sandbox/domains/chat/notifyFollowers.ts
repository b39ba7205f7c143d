import { membersPresent } from '../../admit.ts';
import type { Call } from '../../call.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { isOfChat } from './chatPlaces.ts';
import type { Chat } from './chatRecords.ts';
import { totalUnread } from './totalUnread.ts';

/** Brings the number on "Chats" up to date for all who follow a chat. */
export function notifyFollowers(chat: Chat, call: Call): void {
  const places = call.records.chatPlaces.filter((place) => place.follows).filter(isOfChat(chat));
  const followers = new Set(places.map((place) => place.company_user_id));
  for (const member of membersPresent(call.records)) if (followers.has(member.id)) notifyOfUnread(member, call);
}

export function notifyOfUnread(member: CompanyUserRow, { records, notify }: Call): void {
  notify(member.user_id, {
    item_type: 'READ_MESSAGE',
    users_list: [member.user_id],
    total_unread_messages: totalUnread(records, member),
  });
}
