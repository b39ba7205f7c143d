/*
 * Reads, adds, edits and deletes the messages written about a timer. Messages and chat places are
 * matched by chat type and timer id, and the places decide who takes part and who is told of new
 * unread counts. Posting stores the message first, then makes sure that the worker and the writer
 * have a place, and only then sends the counts, which go to the holders of places.
 */
import type { ChatAttachment } from '#core/records/chat.ts';
import { type Call, found, invalid, Refusal, type Routes } from '../call.ts';
import { serverTime } from '../clock.ts';
import type { ChatPlaceRow } from '../demo/chats.ts';
import { conversation, type Line, type MessageRow } from '../demo/messages.ts';
import { change } from '../rows.ts';
import { memberRecord } from './members.ts';
import { messageRecord } from './messages.ts';
import { ownTimer } from './timers.ts';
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
      // The Set keeps each person once: the worker and whoever asks often have a place of their
      // own as well. Both are listed even before anyone has written.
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
      const { records, me, sent, clock } = call;
      const timer = ownTimer(call, sent.timer_id);
      const attachments = (Array.isArray(sent.attachments) ? sent.attachments : []) as ChatAttachment[];
      const text = String(sent.message ?? '');
      // Attachments alone are enough, and so is text alone. Only blank text without attachments is
      // refused; a missing message counts as blank, and attachments that are no array count as
      // none.
      if (!text.trim() && attachments.length === 0) throw invalid({ message: ['The message is empty.'] });
      const details = {
        id: crypto.randomUUID(),
        timestamp: clock.now().getTime(),
        created_timezone: me.timezone,
        reply_to_id: sent.reply_to_id ? String(sent.reply_to_id) : null,
        attachments,
      };
      const line: Line = [serverTime(clock.now()), me.id, text, details];
      const [message] = conversation(chat(timer.id), 0, 0, [line]) as [MessageRow];
      records.messages.push(message);
      // The order matters when the worker writes: the first call creates a place with nothing
      // seen, the second marks the new message as seen in it.
      follow(timer.id, timer.company_user_id, null, call);
      follow(timer.id, me.id, message, call);
      tellUnread(timer.id, call);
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
      // The row stays and only gets a deletion time, which the other routes filter on. The counts
      // are sent again because a deleted message may have been unread.
      const message = change(call.records.messages, ownMessage(call), { deleted_at: serverTime(call.clock.now()) });
      tellUnread(message.chat_id, call);
      return {};
    },
  },
};

/**
 * Ids are compared as strings, so a numeric timer id and one taken from a path or a stored chat_id
 * find the same chat.
 */
const chat = (timerId: number | string) => ({ chat_type: 'timer' as const, chat_id: String(timerId) });
const isIn = (timerId: number | string) => (row: Pick<MessageRow, 'chat_type' | 'chat_id'>) =>
  row.chat_type === 'timer' && row.chat_id === String(timerId);

/**
 * A deleted message, or one of another kind of chat, counts as not found, so it can't be edited or
 * deleted again. Authorship is checked after that.
 */
function ownMessage({ records, me, path }: Call): MessageRow {
  const message = found(
    records.messages.find((row) => row.chat_type === 'timer' && row.id === path.id && !row.deleted_at),
    'Message',
  );
  if (message.company_user_id !== me.id) throw new Refusal(403, 'Only its author can change a message.');
  return message;
}

/** Whoever wrote here or did the work hears of what follows. */
function follow(timerId: number, company_user_id: number, seen: MessageRow | null, { records }: Call): void {
  const place = records.chatPlaces.find((row) => isIn(timerId)(row) && row.company_user_id === company_user_id);
  const last: Pick<ChatPlaceRow, 'last_seen_message_id' | 'last_seen_at'> = {
    last_seen_message_id: seen?.id ?? null,
    last_seen_at: seen && serverTime(new Date(seen.timestamp)),
  };
  // An existing place is left alone when nothing was seen. Otherwise each message from someone
  // else would wipe the worker's read mark.
  if (!place) records.chatPlaces.push({ ...chat(timerId), room_type: 0, company_user_id, ...last });
  else if (seen) change(records.chatPlaces, place, last);
}

/** No event carries a timer's messages, so the others learn of them by the number on "Chats". */
function tellUnread(timerId: number | string, { records, me, tell }: Call): void {
  for (const { company_user_id } of records.chatPlaces.filter(isIn(timerId))) {
    const member = records.companyUsers.find(({ id }) => id === company_user_id)!;
    const user = records.users.find(({ id }) => id === member.user_id)!;
    // The writer needs no notice, and a person who is currently in another company gets none,
    // since the count is for this member's company.
    if (member.id === me.id || user.current_company_id !== member.company_id) continue;
    tell([user.id], {
      item_type: 'READ_MESSAGE',
      users_list: [user.id],
      total_unread_messages: countUnread(records, member),
    });
  }
}
