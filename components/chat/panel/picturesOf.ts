import type { ViewedResource } from '#components/files/viewedResource.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { filesOfMessage } from '../message/filesOfMessage.ts';

interface Picture {
  /** As messages name it when they ask for it. */
  readonly key: string;
  readonly file: ViewedResource;
}

/** All pictures of a room in order, for the viewer. */
export function picturesOf(messages: readonly ShownMessage[]): readonly Picture[] {
  return messages.flatMap((message) =>
    filesOfMessage(message).flatMap(({ id, kind, address, thumbnail, name }) => {
      if (kind !== 'image' || !address || message.deleted_at || message.is_deleted) return [];
      return { key: id, file: { name, type: 'image', filename: address, preview: thumbnail } };
    }),
  );
}
