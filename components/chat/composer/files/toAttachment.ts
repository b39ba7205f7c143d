/*
 * Builds a message's attachment from an upload's answer, where a missing thumbnail falls back to
 * the full image and a missing name to the local file's.
 */
import type { UploadedFile } from '#core/api/uploads.ts';
import { getImageURL } from '#core/lib/files.ts';
import type { ChatAttachment } from '#core/records/chat.ts';

/** An uploaded file as a message carries it. */
export function toAttachment(sent: UploadedFile, file: Pick<File, 'name'>): ChatAttachment {
  const url = getImageURL(sent.file_path)!;
  return {
    url,
    thumbnail: getImageURL(sent.thumbnail_path || sent.thumbnail) ?? url,
    type: sent.type || null,
    name: sent.name || file.name || 'File',
  };
}
