import type { ChatMessage } from '#core/records/chat.ts';

type FileFields = Pick<ChatMessage, 'is_file' | 'file_path' | 'file_type' | 'type'>;

/** Whether the message itself is a file; others may have files attached. */
export function isFileMessage({ is_file, file_path, file_type, type }: FileFields): boolean {
  return Boolean(file_path) && (is_file || Boolean(file_type) || type === 'image' || type === 'file');
}
