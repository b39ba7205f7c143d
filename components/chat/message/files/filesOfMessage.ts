import { getImageURL } from '#core/lib/files.ts';
import { safeLink } from '#core/lib/links.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import type { ChatMessage } from '#core/records/chat.ts';
import { type FileKind, fileKind } from './fileKind.ts';
import { isFileMessage } from './isFileMessage.ts';

export interface MessageFile {
  /** As the chat's viewer of pictures knows it. */
  readonly id: string;
  readonly kind: FileKind;
  /** None when it can't be opened safely. */
  readonly address: string | undefined;
  /** A smaller picture of it, else itself. */
  readonly thumbnail: string | undefined;
  readonly name: string;
}

type Fields = Pick<ChatMessage, 'id' | 'attachments'> & Parameters<typeof isFileMessage>[0] & Partial<ChatMessage>;

/** What a message shows above its text: the file that it is, and those attached to it, which may name that one again. */
export function filesOfMessage(message: Fields): readonly MessageFile[] {
  const { id, file_path, file_type, thumbnail, attachments } = message;
  const attached = attachments.map((file, at) =>
    toFile(`${id}-att-${at}`, file.type, file.url || file.file_path || '', file.thumbnail, file.name),
  );
  if (!isFileMessage(message)) return attached;
  const named = attachments.find(({ url }) => url === file_path)?.name;
  const own = toFile(id, file_type, file_path!, thumbnail, named || message.file_name || message.message);
  return [own, ...attached.filter(({ address }) => address !== own.address)];
}

function toFile(
  id: string,
  type: string | null | undefined,
  path: string,
  thumbnail: string | null | undefined,
  name: string | null | undefined,
): MessageFile {
  const kind = fileKind(type, path);
  const fallback = kind === 'file' ? 'Download file' : kind === 'image' ? 'Image' : 'Video';
  return {
    id,
    kind,
    address: fileAddress(path),
    thumbnail: fileAddress(thumbnail || path),
    name: withoutDirectionMarks(name ?? '').trim() || fallback,
  };
}

/** Files that are being sent have an address of this page alone. */
function fileAddress(path: string): string | undefined {
  const address = getImageURL(path);
  return address?.startsWith('blob:') ? address : safeLink(address);
}
