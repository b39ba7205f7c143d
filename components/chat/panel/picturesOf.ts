import type { ViewedResource } from '#components/files/viewedResource.ts';
import type { ShownMessage } from '../chatRoom.ts';
import type { FileKind } from '../message/files/fileKind.ts';
import { filesOfMessage } from '../message/files/filesOfMessage.ts';

interface Picture {
  /** As messages name it when they ask for it. */
  readonly key: string;
  readonly file: ViewedResource;
}

const PICTURES: readonly FileKind[] = ['image'];

/** All pictures of a room in order, or all files of these kinds, for the viewer. */
export function picturesOf(
  messages: readonly ShownMessage[],
  kinds: readonly FileKind[] = PICTURES,
): readonly Picture[] {
  return messages.flatMap((message) =>
    filesOfMessage(message).flatMap(({ id, kind, address, thumbnail, name }) => {
      if (!kinds.includes(kind) || !address || message.deleted_at || message.is_deleted) return [];
      return { key: id, file: { name, type: kind === 'file' ? '' : kind, filename: address, preview: thumbnail } };
    }),
  );
}
