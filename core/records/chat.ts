/** A message of a task, project, invoice, timer or direct chat. */
export interface ChatMessage {
  /** Made by the client that sends it. */
  readonly id: string;
  /** HTML or text. */
  readonly message: string;
  readonly company_user_id: number | null;
  readonly user_id: number | null;
  readonly created_at: string;
  readonly created_timezone: string | null;
  /** Milliseconds. */
  readonly timestamp: number;
  readonly edited_at: string | null;
  readonly deleted_at: string | null;
  readonly is_deleted: boolean;
  readonly is_bot: boolean;
  readonly api_token_name: string | null;
  readonly is_system: boolean;
  readonly type: string | null;
  readonly is_due_date: boolean;
  readonly is_private: boolean;
  readonly is_support: boolean;
  readonly is_external: boolean;
  readonly room_type: number;
  /** JSON text. */
  readonly metadata: string | null;
  readonly reply_to_id: string | null;
  readonly reply_to: { readonly id: string; readonly message: string; readonly sender_name: string } | null;
  readonly is_file: boolean;
  readonly file_path: string | null;
  readonly file_type: string | null;
  readonly file_name: string | null;
  readonly thumbnail: string | null;
  readonly attachments: readonly ChatAttachment[];
  /** Emoji to the company users who chose it. */
  readonly reactions: Readonly<Record<string, readonly number[]>>;
  readonly sender: string;
  readonly sender_name: string;
  readonly user: { readonly id: number; readonly name: string; readonly image_url: string | null } | null;
  readonly sender_company_user: {
    readonly resolved_name: string;
    readonly name: string;
    readonly color: string | null;
    readonly image_url: string | null;
    readonly last_active_at: string | null;
    readonly user: { readonly name: string; readonly image_url: string | null };
  } | null;
}

export interface ChatAttachment {
  readonly url: string;
  readonly file_path: string;
  readonly thumbnail: string | null;
  readonly type: string;
  readonly name: string;
}

/** One row of the activity drawer. */
export interface Notification {
  readonly id: string | number;
  readonly task_id: string;
  readonly company_user_id: number;
  readonly created_at: string;
  readonly is_support: 0 | 1;
  readonly message: string;
  readonly type: 'task_updated';
  readonly task_title: string;
  readonly unread: boolean;
  /** Milliseconds. */
  readonly timestamp: number;
}
