import { parseRecord } from '#core/lib/parseRecord.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import { type ChatAttachment, type ChatMessage, chatMessage, type ChatType } from '#core/records/chat.ts';
import { partsAt, placeOf as placeOfKind } from '#core/session/unsentKinds.ts';
import { type UnsentText, unsentTexts } from '#core/session/unsentTexts.ts';
import type { ShownMessage } from '../chatRoom.ts';
import type { MessageDetails } from './conversation.ts';

/** A message that the server is not known to have. It stays on this machine until then, or until it is given up. */
export interface UnsentMessage {
  readonly id: ChatMessage['id'];
  readonly text: string;
  readonly room: string;
  /** Company user. */
  readonly sender: number;
  readonly senderName: string;
  /** Milliseconds, as all times here. */
  readonly sentAt: number;
  readonly replyTo: ChatMessage['reply_to'];
  readonly attachments: readonly ChatAttachment[];
  readonly details?: MessageDetails | undefined;
  /** Nobody is sending it any more. */
  readonly hasFailed: boolean;
  /** The server has said no. */
  readonly isRefused?: boolean;
  /** It has left without an answer that refused it, so the server may have it. */
  readonly mayHaveArrived: boolean;
  /** When it left, as long as nobody has heard how that ended; else 0. */
  readonly leftAt: number;
  /** What the server stored before that time is something else, and so are the messages with these ids. */
  readonly after: number;
  readonly others: readonly ChatMessage['id'][];
}

/** The unsent messages of one chat, in the order in which they were written. */
export function openOutbox(type: ChatType, chatId: Id) {
  const placeOf = (id: ChatMessage['id']) => placeOfKind('sentMessage', type, chatId, id);
  const isHere = (place: string) => {
    const [chat, ofChat] = partsAt('sentMessage', place) ?? [];
    return chat === type && sameId(ofChat, chatId);
  };
  let from = unsentTexts.now();
  let messages: readonly UnsentMessage[] = readAll();

  function readAll(): readonly UnsentMessage[] {
    const found: UnsentMessage[] = [];
    for (const [place, kept] of from) {
      if (!isHere(place)) continue;
      const message = readUnsent(kept);
      if (message) found.push(message);
    }
    return found.sort((one, other) => one.sentAt - other.sentAt);
  }

  function now(): readonly UnsentMessage[] {
    if (from !== unsentTexts.now()) {
      from = unsentTexts.now();
      const next = readAll();
      const isSame = next.length === messages.length && next.every((message, at) => message === messages[at]);
      if (!isSame) messages = next;
    }
    return messages;
  }
  const get = (id: ChatMessage['id']) => now().find((message) => message.id === id);

  return {
    now,
    get,
    placeOf,
    keep: (message: UnsentMessage) => unsentTexts.keep(placeOf(message.id), toText(message)),
    change(id: ChatMessage['id'], fields: Partial<UnsentMessage>): void {
      const message = get(id);
      // Without its text: another window may have ended it a moment ago.
      if (message) unsentTexts.keep(placeOf(id), { data: toText({ ...message, ...fields }).data! });
    },
    remove: (id: ChatMessage['id']) => unsentTexts.remove(placeOf(id)),
  };
}

/** Whoever signs out is asked about it by its text, or by the names of its files. */
function toText({ text, ...message }: UnsentMessage): UnsentText {
  const files = message.attachments.map(({ name }) => name || 'A file').join(', ');
  const data = { message: JSON.stringify(message) };
  return text.trim() ? { text, data } : { text: files, data: { ...data, isFileOnly: true } };
}

const read = new WeakMap<UnsentText, UnsentMessage>();

/** A message as it is kept; the same record for the same text. */
export function readUnsent(kept: UnsentText): UnsentMessage | undefined {
  const known = read.get(kept);
  if (known) return known;
  const { text, data } = kept;
  const fields = parseRecord<UnsentMessage>(String(data?.message)) as Omit<UnsentMessage, 'text'> | undefined;
  if (!fields) return undefined;
  const message = { ...fields, text: data?.isFileOnly ? '' : text };
  read.set(kept, message);
  return message;
}

const shown = new WeakMap<UnsentMessage, ShownMessage>();

/** As the conversation shows it; the same record for the same message. */
export function showUnsent(message: UnsentMessage): ShownMessage {
  const known = shown.get(message);
  if (known) return known;
  const { id, text, room, sender, senderName, sentAt, replyTo, attachments, details, hasFailed } = message;
  const fields: Partial<ChatMessage> = {
    ...details,
    id,
    message: text,
    company_user_id: sender,
    sender_name: senderName,
    room_type: Number.isNaN(Number(room)) ? room : Number(room),
    created_at: new Date(sentAt).toISOString(),
    timestamp: sentAt,
    reply_to_id: replyTo?.id ?? null,
    reply_to: replyTo,
    attachments,
  };
  const record = { ...chatMessage.read(fields, () => {}, '')!, delivery: hasFailed ? 'not sent' : 'sending' } as const;
  shown.set(message, record);
  return record;
}
