import { type Call, found, invalid, Refusal, type Route, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change, nextId } from '../../rows.ts';
import { text } from '../../sentFields.ts';
import type { MessageRow } from './chatRecords.ts';
import { messageRecord, sentWords } from './messages.ts';
import { notifyFollowers } from './notifyFollowers.ts';
import { readersOfRoom, readsRoom } from './readsRoom.ts';

const reactions: Route = {
  for: 'signed-in',
  needs: ['emoji'],
  answer: (call) => toggleReaction(call.path.messageId ?? call.path.id, call),
};

/** What happens to the messages of tasks, projects and invoices once they are sent. */
export const changeMessages: Routes = {
  'PATCH message/<id>': {
    for: 'signed-in',
    needs: ['message'],
    answer: (call) => ({ message: messageRecord(editMessage(call.path.id, call), call) }),
  },

  'DELETE message/<id>': {
    for: 'signed-in',
    answer(call) {
      deleteMessage(call.path.id, call);
      return {};
    },
  },

  'POST task-messages/<id>/reactions': reactions,
  'POST project-messages/<messageId>/reactions': reactions,
  'POST invoice-messages/<messageId>/reactions': reactions,

  'POST task-messages/<id>/report': {
    for: 'signed-in',
    answer(call) {
      const { records, me, sent, clock } = call;
      records.messageReports.push({
        id: nextId(records.messageReports),
        message_id: findMessage(call.path.id, call).id,
        company_user_id: me.id,
        reason: text(sent.reason) ?? '',
        created_at: serverTime(clock.now()),
      });
      return {};
    },
  },
};

/** Its author gives a message another text; everybody else who reads it may tick the boxes in it. */
export function editMessage(id: string | undefined, call: Call): MessageRow {
  const { records, me, sent, clock } = call;
  const row = findMessage(id, call);
  const message = sentWords(sent.message);
  if (withoutTicks(message) === withoutTicks(row.message)) return change(records.messages, row, { message });
  if (!isBy(me.id, row)) throw new Refusal(403, 'Only its author can change a message.');
  // What was said with a former client, and is changed since, stays with the team.
  return change(records.messages, row, {
    message,
    edited_at: serverTime(clock.now()),
    former_client_id: undefined,
  });
}

export function deleteMessage(id: string | undefined, call: Call): void {
  const { records, me, clock } = call;
  const row = findMessage(id, call);
  if (!isBy(me.id, row)) throw new Refusal(403, 'Only its author can delete a message.');
  const deleted = change(records.messages, row, { deleted_at: serverTime(clock.now()) });
  notifyOfDeletion(deleted, call);
  notifyFollowers(deleted, call);
}

/** Adds the person's reaction, or takes it back. */
export function toggleReaction(id: string | undefined, call: Call): Pick<MessageRow, 'reactions'> {
  const { records, me, sent } = call;
  const row = findMessage(id, call);
  const emoji = String(sent.emoji);
  if (!isEmoji(emoji)) {
    throw invalid({ emoji: ['That is no emoji.'] });
  }
  const others = (row.reactions[emoji] ?? []).filter((member) => member !== me.id);
  const has = others.length < (row.reactions[emoji]?.length ?? 0);
  const { [emoji]: _former, ...rest } = row.reactions;
  const members = has ? others : [...others, me.id];
  const reactions = members.length === 0 ? rest : { ...row.reactions, [emoji]: members };
  return { reactions: change(records.messages, row, { reactions }).reactions };
}

/** A message that the person who asks may read, of whatever chat. */
export function findMessage(id: string | undefined, call: Call): MessageRow {
  const row = call.records.messages.find((message) => message.id === id && !message.deleted_at);
  return found(row && readsRoom(row, call) ? row : undefined, 'Message');
}

/** Lines that tell of a change are nobody's, though they say who made it. */
const isBy = (member: number, row: MessageRow) => row.company_user_id === member && row.type === null;

const isEmoji = (text: string) =>
  [...new Intl.Segmenter().segment(text)].length === 1 &&
  /\p{Emoji_Presentation}|\p{Extended_Pictographic}/u.test(text);

/** A text with all its boxes empty, written as pages write them when one is ticked. */
function withoutTicks(message: string): string {
  return message.replace(/^([^\S\n]*)(?:([*-])[^\S\n]*)?\[[ xX]?\]/gm, (_box, blanks: string, bullet?: string) =>
    [blanks, bullet && `${bullet} `, '[ ]'].join(''),
  );
}

/** No event tells of deletions in the chats of projects, invoices and timers. */
function notifyOfDeletion(row: MessageRow, call: Call): void {
  const kind = {
    task: { item_type: 'TASK_MESSAGE_DELETED', task_id: row.chat_id },
    direct: { item_type: 'DIRECT_CHAT_MESSAGE_DELETED', chat_id: Number(row.chat_id) },
    project: undefined,
    invoice: undefined,
    timer: undefined,
  }[row.chat_type];
  if (!kind) return;
  for (const { user_id } of readersOfRoom(row, call.records)) {
    call.notify(user_id, { ...kind, message_id: row.id, deleted_at: row.deleted_at, users_list: [user_id] });
  }
}
