import type { ChatMessage } from './chat.ts';

type RoomId = string | number;
type ByRoom<Value> = Readonly<Record<string, Value>>;

/** One conversation of the chats drawer. Which fields it has depends on its kind; a missing one counts as empty. */
export interface ChatEntry {
  readonly id: string | number;
  /** None: the chat of a task. */
  readonly chat_type?: 'task' | 'project' | 'invoice' | 'timer' | 'direct' | 'group';
  readonly task_id?: string;
  readonly project_id?: string | null;
  /** Number of the invoice, as text. */
  readonly invoice_id?: string;
  readonly timer_id?: number;
  readonly title?: string | null;
  readonly display_name?: string | null;
  readonly participants?: readonly {
    readonly id: number;
    readonly name: string;
    readonly color: string | null;
    readonly avatar: string | null;
  }[];
  readonly project_name?: string | null;
  readonly acronym?: string | null;
  readonly client_name?: string | null;
  readonly client_color?: string | null;
  readonly client_company_id?: number | null;
  readonly owner_company_id?: number | null;
  readonly owner_company_name?: string | null;
  readonly active_rooms?: readonly RoomId[];
  readonly status?: string;
  readonly invoice_number?: string;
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
  readonly matched_message?: string;
  readonly last_task_message_created_at?: string | null;
  readonly last_message_at?: string | null;
  readonly num_unread_messages?: number;
  readonly unread_by_room?: ByRoom<number>;
  /** Messages that do not count are unread, such as those of bots. */
  readonly has_quiet_unread?: boolean;
  readonly quiet_by_room?: ByRoom<number>;
  readonly last_message_at_by_room?: ByRoom<string>;
  /** This and the following: only on an entry that stands for one room of a chat. */
  readonly _room_type?: RoomId;
  readonly _room_label?: string | null;
  readonly _expanded_key?: string;
  readonly _room_last_message_at?: string | null;
}
