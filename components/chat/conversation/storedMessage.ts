import { readFrom } from '#core/api/readAnswer.ts';
import { getImageURL } from '#core/lib/files.ts';
import type { ChatEvent } from '#core/realtime/events.ts';
import { type ChatAttachment, type ChatMessage, chatMessage } from '#core/records/chat.ts';

/** A message as chats show it: with ids as text and whole addresses of its files. */
export function storedMessage(sent: ChatMessage): ChatMessage {
  return {
    ...sent,
    id: String(sent.id),
    reply_to_id: sent.reply_to_id ? String(sent.reply_to_id) : null,
    is_file: sent.is_file || Boolean((sent as { readonly isFile?: boolean }).isFile),
    file_path: addressOf(sent.file_path),
    thumbnail: addressOf(sent.thumbnail),
    attachments: sent.attachments.map(withAddresses),
  };
}

/** The message that a live event carries in its own fields, or in `message`. */
export function pushedMessage(event: ChatEvent): ChatMessage | undefined {
  const { filePath, fileType, roomType, ...fields } = event;
  const sent =
    typeof event.message === 'object' && event.message
      ? event.message
      : {
          ...fields,
          file_path: event.file_path ?? filePath,
          file_type: event.file_type ?? fileType,
          room_type: event.room_type ?? roomType,
        };
  const read = readFrom(event.item_type, chatMessage, sent);
  return read && storedMessage(read);
}

/** What is left of a deleted message: its place. */
export function withoutWords(message: ChatMessage, deletedAt: string): ChatMessage {
  return {
    ...message,
    deleted_at: deletedAt,
    is_deleted: true,
    message: '',
    metadata: null,
    reply_to_id: null,
    reply_to: null,
    is_file: false,
    file_path: null,
    file_name: null,
    file_type: null,
    thumbnail: null,
    attachments: [],
    reactions: {},
  };
}

function withAddresses(file: ChatAttachment): ChatAttachment {
  return { ...file, url: addressOf(file.url)!, thumbnail: addressOf(file.thumbnail) };
}

const addressOf = (path: string | null) => getImageURL(path) ?? null;
