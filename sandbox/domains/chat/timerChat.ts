import { membersPresent } from '../../admit.ts';
import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change } from '../../rows.ts';
import { memberRecord } from '../company/members.ts';
import { ownTimer } from '../time/timers.ts';
import { placeIn, setPlace } from './chatPlaces.ts';
import type { MessageRow } from './chatRecords.ts';
import { addMessage, messageRecord, sentFiles } from './messages.ts';
import { countUnread } from './unread.ts';

/** The conversation about one timer, between the person who did the work and the owners. */
export const timerChat: Routes = {
  'GET timer-messages/<timerId>': {
    for: 'staff',
    answer(call) {
      const { records, me } = call;
      const timer = ownTimer(call, call.path.timerId);
      const messages = records.messages.filter((row) => isIn(timer.id)(row) && !row.deleted_at);
      const followers = records.chatPlaces.filter(isIn(timer.id)).map((place) => place.company_user_id);
      const participants = new Set([timer.company_user_id, me.id, ...followers]);
      return {
        messages: messages.sort((a, b) => a.timestamp - b.timestamp).map((row) => messageRecord(row, call)),
        participants: [...participants].map((id) =>
          memberRecord(
            records.companyUsers.find((member) => member.id === id)!,
            call,
          ),
        ),
      };
    },
  },

  'POST timer-messages': {
    for: 'staff',
    needs: ['timer_id'],
    answer(call) {
      const { records, sent } = call;
      const timer = ownTimer(call, sent.timer_id);
      const attachments = sentFiles(call);
      const text = String(sent.message ?? '');
      if (!text.trim() && attachments.length === 0) throw invalid({ message: ['The message is empty.'] });
      const reply_to_id = sent.reply_to_id ? String(sent.reply_to_id) : null;
      const room = { chat_type: 'timer', chat_id: String(timer.id), room_type: 0 } as const;
      const message = addMessage(room, text, { reply_to_id, attachments }, call);
      // Whoever did the work hears of it, and whoever has written here.
      if (!placeIn(room, timer.company_user_id, records)) setPlace(room, timer.company_user_id, null, call);
      notifyOfUnread(timer.id, call);
      return { timer_message: messageRecord(message, call) };
    },
  },

  'PUT timer-messages/<id>': {
    for: 'staff',
    needs: ['message'],
    answer(call) {
      const edited = { message: String(call.sent.message), edited_at: serverTime(call.clock.now()) };
      change(call.records.messages, ownMessage(call), edited);
      return {};
    },
  },

  'DELETE timer-messages/<id>': {
    for: 'staff',
    answer(call) {
      const message = change(call.records.messages, ownMessage(call), { deleted_at: serverTime(call.clock.now()) });
      notifyOfUnread(message.chat_id, call);
      return {};
    },
  },
};

const isIn = (timerId: number | string) => (row: Pick<MessageRow, 'chat_type' | 'chat_id'>) =>
  row.chat_type === 'timer' && row.chat_id === String(timerId);

function ownMessage({ records, me, path }: Call): MessageRow {
  const message = found(
    records.messages.find((row) => row.chat_type === 'timer' && row.id === path.id && !row.deleted_at),
    'Message',
  );
  if (message.company_user_id !== me.id) throw new Refusal(403, 'Only its author can change a message.');
  return message;
}

/** No event carries a timer's messages, so the others learn of them by the number on "Chats". */
function notifyOfUnread(timerId: number | string, { records, me, notify }: Call): void {
  const followers = records.chatPlaces.filter(isIn(timerId)).map((place) => place.company_user_id);
  for (const member of membersPresent(records)) {
    if (member.id === me.id || !followers.includes(member.id)) continue;
    notify(member.user_id, {
      item_type: 'READ_MESSAGE',
      users_list: [member.user_id],
      total_unread_messages: countUnread(records, member),
    });
  }
}
