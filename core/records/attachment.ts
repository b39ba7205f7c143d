/** A file or link that is sent with a task, a project or a ticket: uploaded just now, or there already. */
export interface Attachment {
  readonly id?: number;
  readonly name: string;
  readonly file_path: string;
  readonly filename?: string | null;
  readonly thumbnail_path?: string | null;
  readonly thumbnail?: string | null;
  /** MIME type, or "link". */
  readonly type: string;
  /** A link's icon. */
  readonly preview?: string | null;
  /** Stands for the id until the file is saved. */
  readonly token?: string;
}
