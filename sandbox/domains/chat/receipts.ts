import type { ChatType, ReadReceipt } from '#core/records/chat.ts';
import { membersPresent } from '../../admit.ts';
import { type Call, found, type Routes } from '../../call.ts';
import { findMessage } from './changeMessages.ts';
import { isOfChat, lastShown, noteRead, noteShown } from './chatPlaces.ts';
import type { Chat, ChatRoom } from './chatRecords.ts';
import { notifyOfUnread } from './notifyFollowers.ts';
import { readableMessages, readsRoom } from './readsRoom.ts';

export const receipts: Routes = {
  // Everybody who has looked into the chat, so nobody needs to be asked for by name.
  'GET chats/<type>/<id>/receipts': {
    for: 'signed-in',
    answer: (call) => ({
      receipts: receiptsOf(chatOf(call), call),
    }),
  },

  'POST chats/<type>/<id>/seen': {
    for: 'signed-in',
    needs: ['message_id'],
    answer(call) {
      const id = String(call.sent.message_id);
      // Whoever looks at a message just as it is deleted did nothing wrong.
      if (call.records.messages.some((row) => row.id === id && row.deleted_at)) return {};
      const message = findMessage(id, call);
      found(isOfChat(chatOf(call))(message) || undefined, 'Message');
      const isShown = noteShown(message, call.me.id, call);
      if (noteRead(message, call.me.id, message.id, call)) notifyOfUnread(call.me, call);
      if (isShown) notifyOfReceipt(message, call);
      return {};
    },
  },
};

const chatOf = ({ path }: Call): Chat => ({ chat_type: path.type as ChatType, chat_id: path.id! });

/** The last message that each member has seen in a chat, among those that the person who asks may read. */
function receiptsOf(chat: Chat, call: Pick<Call, 'records' | 'me'>): ReadReceipt[] {
  const { chatPlaces, companyUsers, users } = call.records;
  const order = new Map(readableMessages(chat, call).map(({ id }, place) => [id, place]));
  const last = new Map<number, ReadReceipt>();
  for (const place of chatPlaces.filter(isOfChat(chat))) {
    const { company_user_id, last_seen_at } = place;
    const id = lastShown(place);
    if (id === null || !order.has(id)) continue;
    const known = last.get(company_user_id);
    if (known && order.get(known.last_seen_message_id)! > order.get(id)!) continue;
    const { name, color, user_id } = companyUsers.find((member) => member.id === company_user_id)!;
    const { image_url } = users.find((user) => user.id === user_id)!;
    const user = { name, color, image_url };
    last.set(company_user_id, { company_user_id, last_seen_message_id: id, last_seen_at: last_seen_at!, user });
  }
  return [...last.values()];
}

/** Shows all who read a room how far the person who asks has come in its chat. */
function notifyOfReceipt(room: ChatRoom, call: Call): void {
  const { chat_type, chat_id } = room;
  for (const reader of membersPresent(call.records)) {
    const as = { ...call, me: reader };
    if (reader.id === call.me.id || !readsRoom(room, as)) continue;
    const receipt = receiptsOf({ chat_type, chat_id }, as).find((row) => row.company_user_id === call.me.id);
    call.notify(reader.user_id, { item_type: 'READ_RECEIPT', chat_type, chat_id, ...receipt });
  }
}
