import type { ChatMessage, RoomId } from './chat.ts';
import type { InvoiceNumber, InvoiceRowId, InvoiceStatus } from './invoice.ts';
import type { Project } from './project.ts';
import { byKey, list, maybe, needed, neededId, neededText, Reader, record, text } from './record.ts';

type ByRoom<Value> = Readonly<Record<string, Value>>;

/** One conversation of the chats drawer. Which fields it has depends on its kind; a missing one counts as empty. */
export interface ChatEntry {
  readonly id: string | number;
  /** None: the chat of a task. */
  readonly chat_type?: 'task' | 'project' | 'invoice' | 'timer' | 'direct' | 'group';
  readonly task_id?: string;
  readonly project_id?: string | null;
  readonly invoice_id?: InvoiceNumber;
  readonly timer_id?: number;
  readonly title?: string | null;
  readonly display_name?: string | null;
  readonly participants?: readonly ChatParticipant[];
  readonly project_name?: string | null;
  readonly acronym?: string | null;
  readonly client_name?: string | null;
  readonly client_color?: string | null;
  readonly client_company_id?: number | null;
  readonly owner_company_id?: number | null;
  readonly owner_company_name?: string | null;
  readonly active_rooms?: readonly RoomId[];
  readonly status?: string;
  readonly invoice_number?: InvoiceNumber;
  readonly start_date?: string | null;
  readonly end_date?: string | null;
  readonly project_color?: string | null;
  readonly project_acronym?: string | null;
  readonly owner_name?: string | null;
  readonly owner_color?: string | null;
  /** Seconds, without the time since `restarted_at`. */
  readonly duration?: number;
  readonly restarted_at?: string | null;
  readonly is_pinned?: boolean;
  readonly is_system?: boolean;
  readonly system_type?: string | null;
  readonly last_task_message_id?: ChatMessage['id'];
  /** In the answer of a search: the text that it found, none when it found the chat by name. */
  readonly matched_message?: string | null;
  readonly last_task_message_created_at?: string | null;
  readonly last_message_at?: string | null;
  readonly num_unread_messages?: number;
  readonly unread_by_room?: ByRoom<number>;
  /** Messages that do not count are unread, such as those of bots. */
  readonly has_quiet_unread?: boolean;
  /** The number of such messages in each room. */
  readonly quiet_by_room?: ByRoom<number>;
  readonly last_message_at_by_room?: ByRoom<string>;
  /** This and the following: only on an entry that stands for one room of a chat. */
  readonly _room_type?: RoomId;
  readonly _room_label?: string | null;
  readonly _expanded_key?: string;
  readonly _room_last_message_at?: string | null;
}

interface ChatParticipant {
  readonly id: number;
  readonly name: string;
  readonly color: string | null;
  readonly avatar: string | null;
}

const participants = maybe(list(record<ChatParticipant>({ id: neededId, name: '', color: text, avatar: text })));

/** How chats are called, and the colours of that. */
const names = {
  title: text,
  display_name: text,
  project_name: text,
  acronym: text,
  client_name: text,
  client_color: text,
  owner_company_name: text,
};

/** When somebody last wrote, in the whole chat and by room. */
const times = { last_message_at: text, last_message_at_by_room: maybe(byKey(neededText)) };

export const chatEntry = record<ChatEntry>({
  id: neededId,
  participants,
  ...names,
  ...times,
  last_task_message_created_at: text,
  matched_message: text,
});

type Fields<Name extends keyof ChatEntry> = Required<Pick<ChatEntry, Name>> & Pick<ChatEntry, 'matched_message'>;

/** What the list of project chats says of one. */
export interface ProjectChat extends Fields<
  | 'acronym'
  | 'client_name'
  | 'client_color'
  | 'client_company_id'
  | 'owner_company_id'
  | 'owner_company_name'
  | 'active_rooms'
  | 'num_unread_messages'
  | 'unread_by_room'
  | 'last_message_at'
  | 'last_message_at_by_room'
> {
  readonly id: string;
  readonly name: string;
  readonly updated_at: string;
}

export const projectChat = record<ProjectChat>({
  id: neededId,
  name: '',
  acronym: text,
  client_name: text,
  client_color: text,
  owner_company_name: text,
  matched_message: text,
  active_rooms: [],
  num_unread_messages: 0,
  unread_by_room: {},
  last_message_at: text,
  last_message_at_by_room: byKey(neededText),
  updated_at: '',
});

/** What the list of invoice chats says of one. */
export interface InvoiceChat extends Fields<
  'client_name' | 'client_color' | 'start_date' | 'end_date' | 'num_unread_messages' | 'last_message_at'
> {
  readonly id: InvoiceRowId;
  readonly invoice_id: InvoiceNumber;
  readonly status: InvoiceStatus;
  readonly updated_at: string;
}

export const invoiceChat = record<InvoiceChat>({
  id: neededId,
  invoice_id: neededId,
  status: needed,
  client_name: text,
  client_color: text,
  start_date: text,
  end_date: text,
  last_message_at: text,
  matched_message: text,
  num_unread_messages: 0,
  updated_at: '',
});

/** What the list of timer chats says of one. */
export interface TimerChat
  extends
    Fields<'owner_name' | 'owner_color' | 'num_unread_messages' | 'last_message_at'>,
    Pick<ChatEntry, 'status' | 'duration' | 'restarted_at'> {
  readonly id: number;
  readonly task: { readonly title: string; readonly name?: string } | null;
  readonly project: Pick<Project, 'name' | 'color' | 'acronym'> | null;
  readonly updated_at: string;
}

export const timerChat = record<TimerChat>({
  id: neededId,
  task: maybe(record<NonNullable<TimerChat['task']>>({ title: '' })),
  project: maybe(record<NonNullable<TimerChat['project']>>({ name: '', color: text, acronym: text })),
  owner_name: text,
  owner_color: text,
  restarted_at: text,
  last_message_at: text,
  num_unread_messages: 0,
  updated_at: '',
});

/** A chat, or one room of it, that the person keeps on top. */
export interface PinnedChat extends Pick<
  ChatEntry,
  | 'title'
  | 'display_name'
  | 'project_name'
  | 'acronym'
  | 'client_name'
  | 'client_color'
  | 'client_company_id'
  | 'owner_company_id'
  | 'owner_company_name'
  | 'invoice_number'
  | 'participants'
  | 'num_unread_messages'
  | 'last_task_message_created_at'
> {
  readonly chat_type: NonNullable<ChatEntry['chat_type']>;
  readonly chat_id: ChatEntry['id'];
  /** None: the whole chat. */
  readonly room_type: number | null;
  readonly updated_at?: string;
}

const PINNED_TYPES = ['task', 'project', 'invoice', 'timer', 'direct', 'group'] as const;
/** A later server may know others, which this page can't open. */
const pinnedType = new Reader((sent) => PINNED_TYPES.find((type) => type === sent));

export const pinnedChat = record<PinnedChat>({
  chat_type: pinnedType,
  chat_id: neededId,
  participants,
  ...names,
  last_task_message_created_at: text,
});

/** One page of what a search found, and how much there is in all. */
export interface FoundChats {
  readonly tasks: readonly ChatEntry[];
  readonly projects: readonly ProjectChat[];
  readonly invoices: readonly InvoiceChat[];
  readonly tasks_total: number;
  readonly projects_total: number;
  readonly invoices_total: number;
}

export const foundChats = record<FoundChats>({
  tasks: list(chatEntry),
  projects: list(projectChat),
  invoices: list(invoiceChat),
  tasks_total: 0,
  projects_total: 0,
  invoices_total: 0,
});
