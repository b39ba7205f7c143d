import { type Call, found, type Routes } from '../../call.ts';
import { memberRecord } from '../company/members.ts';
import { ownTimer } from '../time/timers.ts';
import { deleteMessage, editMessage } from './changeMessages.ts';
import { isOfChat } from './chatPlaces.ts';
import type { ChatRoom } from './chatRecords.ts';
import { messageRecord, readMessage } from './messages.ts';
import { postMessage } from './postMessage.ts';
import { readChat } from './readChat.ts';
import { readableMessages } from './readsRoom.ts';

/** The conversation about one timer, between the person who did the work and the owners. */
export const timerChat: Routes = {
  'GET timer-messages/<timerId>': {
    for: 'staff',
    answer(call) {
      const { records, me } = call;
      const timer = ownTimer(call, call.path.timerId);
      const room = roomOf(timer.id);
      const followers = records.chatPlaces.filter((place) => place.follows).filter(isOfChat(room));
      const participants = new Set([timer.company_user_id, me.id, ...followers.map((place) => place.company_user_id)]);
      return {
        messages: readableMessages(room, call)
          .filter((row) => !row.deleted_at)
          .map((row) => messageRecord(row, call)),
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
      const room = roomOf(ownTimer(call, call.sent.timer_id).id);
      return { timer_message: messageRecord(postMessage(room, ...readMessage(room, call.sent, call), call), call) };
    },
  },

  'POST timer-messages/<timerId>/read': {
    for: 'staff',
    answer(call) {
      readChat(roomOf(ownTimer(call, call.path.timerId).id), null, call);
      return {};
    },
  },

  'PUT timer-messages/<id>': {
    for: 'staff',
    needs: ['message'],
    answer(call) {
      editMessage(timerMessage(call), call);
      return {};
    },
  },

  'DELETE timer-messages/<id>': {
    for: 'staff',
    answer(call) {
      deleteMessage(timerMessage(call), call);
      return {};
    },
  },
};

const roomOf = (timerId: number): ChatRoom => ({ chat_type: 'timer', chat_id: String(timerId), room_type: 0 });

/** The id of a message about a timer that concerns the person who asks. */
function timerMessage(call: Call): string {
  const { records, path } = call;
  const message = found(
    records.messages.find((row) => row.chat_type === 'timer' && row.id === path.id),
    'Message',
  );
  ownTimer(call, message.chat_id);
  return message.id;
}
