import { MORE_MESSAGES_PAGE_SIZE } from '#core/lib/chatPages.ts';
import type { Id } from '#core/lib/sameId.ts';
import {
  type ChatAttachment,
  type ChatMessage,
  type ChatType,
  type MessagePage,
  type RoomId,
  SUPPORT_ROOM,
} from '#core/records/chat.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import { updateTaskMessage } from '#core/services/chats.ts';
import {
  deleteDirectChatMessage,
  getDirectChatMessages,
  markDirectChatAsRead,
  sendDirectChatMessage,
  toggleMessageReaction,
  updateDirectChatMessage,
} from '#core/services/directChats.ts';
import {
  getInvoiceMessages,
  getMoreInvoiceMessages,
  markInvoiceMessagesRead,
  reactToInvoiceMessage,
  sendInvoiceMessage,
} from '#core/services/invoiceMessages.ts';
import {
  getOlderProjectMessages,
  getProjectMessages,
  markProjectMessagesRead,
  reactToProjectMessage,
  sendProjectMessage,
} from '#core/services/projectMessages.ts';
import {
  deleteTaskMessage,
  getOlderTaskMessages,
  getTaskMessagesInitial,
  markTaskSeen,
  reactToTaskMessage,
  sendTaskMessage,
  type TaskMessagePage,
} from '#core/services/taskMessages.ts';
import {
  deleteTimerMessage,
  getTimerMessages,
  markTimerMessagesRead,
  sendTimerMessage,
  updateTimerMessage,
} from '#core/services/timerMessages.ts';
import { toServerRoom } from '../ticketRoom.ts';
import type { MessageDetails } from './conversation.ts';

export type Answer<Fields extends object = object> = ({ readonly success: true } & Fields) | ServiceFailure;

/** Messages of all rooms, oldest first. */
export interface Page {
  readonly messages: readonly ChatMessage[];
  /** Asks for those before them; none when there are no older ones. */
  readonly older?: ((room: string) => Promise<Answer<Page>>) | undefined;
}

/** What the first page says besides its messages. */
export interface FirstAnswers extends Record<ChatType, object> {
  readonly task: Omit<TaskMessagePage, keyof MessagePage>;
  readonly timer: { readonly participants: readonly CompanyUser[] };
}

export interface Outgoing {
  readonly id: ChatMessage['id'];
  readonly text: string;
  readonly room: string;
  readonly replyToId: ChatMessage['id'] | undefined;
  readonly attachments: readonly ChatAttachment[];
  readonly details?: MessageDetails | undefined;
}

/** Live events of one type, and the field that names their chat. */
interface LiveEvents {
  readonly type: string;
  readonly idField: 'task_id' | 'project_id' | 'invoice_id' | 'chat_id';
}

/** How the chats of one kind are kept on the server. All that differs from kind to kind stands here. */
interface ChatKind {
  /** The room that a message with this `room_type` belongs to. */
  readonly roomOf: (roomType: RoomId) => string;
  /** The server takes the ids that clients make, and stores each once. */
  readonly takesOurIds?: true;
  /** A deleted message leaves its place at once; otherwise its place stays, without words. */
  readonly dropsDeleted?: true;
  /** The events that bring new messages; without them these show after the next load. */
  readonly newMessage?: LiveEvents;
  /** The events that tell of deleted messages; without them these go with the next load. */
  readonly deletedMessage?: LiveEvents;
  /** The person's own messages have a type as well, as files do. Elsewhere only lines that the server writes have one. */
  readonly hasTypedMessages?: true;
  /** No other answer tells what was missed by room, so that what a reload brings counts as unread. */
  readonly countsMissed?: true;
  /** A reload that answers "no access" or "not found" closes an open chat; otherwise it stays as it is. */
  readonly closesWhenRefused?: true;

  readonly load: (id: Id) => Promise<Answer<Page & { readonly first?: object }>>;
  readonly send: (id: Id, message: Outgoing) => Promise<Answer<{ readonly stored: ChatMessage }>>;
  readonly edit: (id: Id, messageId: string, text: string) => Promise<Answer<{ readonly stored?: ChatMessage }>>;
  readonly remove: (id: Id, messageId: string) => Promise<ServiceResult>;
  /** Without it nobody else gets to see a reaction. */
  readonly react?: (id: Id, messageId: string, emoji: string) => Promise<Answer<Pick<ChatMessage, 'reactions'>>>;
  readonly markRead: (
    id: Id,
    room: string,
  ) => Promise<Answer<{ readonly total_unread_messages?: number | null | undefined }>>;
}

const onlyRoom = () => '0';
/** Clients without a company have a name in place of a number. */
function namedRoom(roomType: RoomId): string {
  const room = String(toServerRoom(roomType) || 0);
  return room === '1' ? 'client' : room;
}

export const CHAT_KINDS: { readonly [Type in ChatType]: ChatKind } = {
  task: {
    roomOf: namedRoom,
    takesOurIds: true,
    newMessage: { type: 'TASK_MESSAGE', idField: 'task_id' },
    deletedMessage: { type: 'TASK_MESSAGE_DELETED', idField: 'task_id' },
    closesWhenRefused: true,
    async load(id) {
      const answer = await getTaskMessagesInitial(String(id), 0);
      if (!answer.success) return answer;
      const { messages, has_older, success: _, message: __, ...first } = answer;
      return { ...taskPage(String(id), { messages, has_older }), first };
    },
    async send(id, { id: messageId, text, room, ...more }) {
      const answer = await sendTaskMessage({
        id: messageId,
        task_id: String(id),
        message: text,
        room_type: roomNumber(room),
        is_support: room === String(SUPPORT_ROOM) ? 1 : 0,
        ...besidesText(more),
      });
      return answer.success ? { success: true, stored: answer.message } : answer;
    },
    edit: editTaskMessage,
    remove: (_, messageId) => deleteTaskMessage(messageId),
    react: (_, messageId, emoji) => reactToTaskMessage(messageId, emoji),
    markRead: (id, room) => markTaskSeen(String(id), roomNumber(room)),
  },

  project: {
    roomOf: namedRoom,
    dropsDeleted: true,
    newMessage: { type: 'PROJECT_MESSAGE', idField: 'project_id' },
    countsMissed: true,
    async load(id) {
      const answer = await getProjectMessages(String(id));
      return answer.success ? projectPage(String(id), answer) : answer;
    },
    async send(id, { text, room, ...more }) {
      const answer = await sendProjectMessage({
        project_id: String(id),
        message: text,
        room_type: roomNumber(room),
        ...besidesText(more),
      });
      return answer.success ? { success: true, stored: answer.message } : answer;
    },
    edit: editTaskMessage,
    remove: (_, messageId) => deleteTaskMessage(messageId),
    react: (_, messageId, emoji) => reactToProjectMessage(messageId, emoji),
    markRead: (id, room) => markProjectMessagesRead(String(id), roomNumber(room)),
  },

  invoice: {
    roomOf: (roomType) => (Number(roomType || 0) === 0 ? '0' : '1'),
    dropsDeleted: true,
    newMessage: { type: 'INVOICE_MESSAGE', idField: 'invoice_id' },
    countsMissed: true,
    async load(id) {
      const answer = await getInvoiceMessages(numberOf(id));
      return answer.success ? invoicePage(numberOf(id), answer.messages) : answer;
    },
    async send(id, { text, room, ...more }) {
      const answer = await sendInvoiceMessage({
        invoice_id: numberOf(id),
        message: text,
        room_type: Number(room),
        ...besidesText(more),
      });
      return answer.success ? { success: true, stored: answer.invoice_message } : answer;
    },
    edit: editTaskMessage,
    remove: (_, messageId) => deleteTaskMessage(messageId),
    react: (_, messageId, emoji) => reactToInvoiceMessage(messageId, emoji),
    markRead: (id) => markInvoiceMessagesRead(numberOf(id)),
  },

  timer: {
    roomOf: onlyRoom,
    dropsDeleted: true,
    async load(id) {
      const answer = await getTimerMessages(Number(id));
      if (!answer.success) return answer;
      const { messages, participants } = answer;
      return { success: true, messages, first: { participants } };
    },
    async send(id, { text, ...more }) {
      const answer = await sendTimerMessage({
        timer_id: Number(id),
        message: text,
        room_type: 0,
        ...besidesText(more),
      });
      return answer.success ? { success: true, stored: answer.timer_message } : answer;
    },
    edit: async (_, messageId, text) => withoutRecord(await updateTimerMessage(messageId, { message: text })),
    remove: (_, messageId) => deleteTimerMessage(messageId),
    markRead: (id) => markTimerMessagesRead(Number(id)),
  },

  direct: {
    roomOf: onlyRoom,
    newMessage: { type: 'DIRECT_CHAT_MESSAGE', idField: 'chat_id' },
    deletedMessage: { type: 'DIRECT_CHAT_MESSAGE_DELETED', idField: 'chat_id' },
    hasTypedMessages: true,
    load: (id) => loadDirectPage(Number(id), 1),
    async send(id, { text, replyToId, attachments: [first, ...others] }) {
      const file = first && {
        file_path: first.url,
        thumbnail: first.thumbnail,
        file_type: first.type,
        name: first.name,
      };
      const answer = await sendDirectChatMessage(Number(id), text, others, replyToId, file);
      return answer.success ? { success: true, stored: answer } : answer;
    },
    async edit(id, messageId, text) {
      const answer = await updateDirectChatMessage(Number(id), messageId, text);
      return answer.success ? { success: true, stored: answer } : answer;
    },
    remove: (id, messageId) => deleteDirectChatMessage(Number(id), messageId),
    react: (id, messageId, emoji) => toggleMessageReaction(Number(id), messageId, emoji),
    markRead: (id) => markDirectChatAsRead(Number(id)),
  },
};

/** A room such as "client" has no number. */
const roomNumber = (room: string): RoomId => (Number.isNaN(Number(room)) ? room : Number(room));

const besidesText = ({ replyToId, attachments, details }: Omit<Outgoing, 'id' | 'text' | 'room'>) => ({
  ...details,
  ...(replyToId !== undefined && { reply_to_id: replyToId }),
  ...(attachments.length > 0 && { attachments }),
});

function taskPage(id: string, { messages, has_older }: MessagePage, end?: number): { readonly success: true } & Page {
  const oldest = messages[0];
  const older = async (room: string): Promise<Answer<Page>> => {
    // Others may share the moment of the oldest one, which therefore comes again; once, or it would never end.
    const next = oldest!.timestamp + 1;
    const before = next === end ? oldest!.timestamp : next;
    const answer = await getOlderTaskMessages(id, roomNumber(room), before);
    return answer.success ? taskPage(id, answer, before) : answer;
  };
  return { success: true, messages, older: has_older && oldest ? older : undefined };
}

function projectPage(id: string, { messages, has_older }: MessagePage): { readonly success: true } & Page {
  const oldest = messages[0];
  const older = async (): Promise<Answer<Page>> => {
    const answer = await getOlderProjectMessages(id, oldest!.created_at);
    return answer.success ? projectPage(id, answer) : answer;
  };
  return { success: true, messages, older: has_older && oldest ? older : undefined };
}

const numberOf = (id: Id) => String(id) as InvoiceNumber;

function invoicePage(number: InvoiceNumber, messages: readonly ChatMessage[]): { readonly success: true } & Page {
  const oldest = messages[0];
  const older = async (): Promise<Answer<Page>> => {
    const answer = await getMoreInvoiceMessages(number, oldest!.id);
    return answer.success ? invoicePage(number, answer.messages) : answer;
  };
  return { success: true, messages, older: isWholePage(messages) ? older : undefined };
}

async function loadDirectPage(id: number, page: number): Promise<Answer<Page>> {
  const answer = await getDirectChatMessages(id, page);
  if (!answer.success) return answer;
  const messages = answer.data.toReversed();
  return { success: true, messages, older: isWholePage(messages) ? () => loadDirectPage(id, page + 1) : undefined };
}

/** These answers don't tell whether there are older messages, but no page before the last is shorter than this. */
const isWholePage = (messages: readonly ChatMessage[]) => messages.length >= MORE_MESSAGES_PAGE_SIZE;

async function editTaskMessage(_: Id, messageId: string, text: string): Promise<Answer<{ stored?: ChatMessage }>> {
  const answer = await updateTaskMessage({ id: messageId, message: text });
  return answer.success ? { success: true, stored: answer.message } : answer;
}

function withoutRecord(answer: ServiceResult): Answer {
  return answer.success ? { success: true } : answer;
}
