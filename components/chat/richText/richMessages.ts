import type { RoomId } from '#core/records/chat.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { meantFor } from '../composer/useAddressee.ts';
import type { MessageDetails, MessageDraft } from '../conversation/conversation.ts';
import type { RichChatPanelProps } from './richChatProps.ts';

type Request = (message: MessageDraft, room: RoomId) => Promise<ServiceResult>;

/**
 * What sends formatted texts, and each of their files as a message of its own. `request` is the `post` of the conversation;
 * all its messages get `shared` as well.
 */
export function richMessages(
  request: Request,
  shared?: MessageDetails,
): Pick<RichChatPanelProps, 'onCreateTextMessage' | 'onCreateFileMessage'> {
  return {
    onCreateTextMessage: (text, previews, room, id, client) =>
      request({ id, text, details: { ...shared, ...meantFor(client), metadata: JSON.stringify(previews) } }, room),

    onCreateFileMessage({ token, name, file_path, thumbnail_path, type }, room, client) {
      const file = { is_file: true, file_path, thumbnail: thumbnail_path, file_type: type } as const;
      const details = { ...shared, ...meantFor(client), ...file };
      return request({ ...(token && { id: token }), text: name ?? '', details }, room);
    },
  };
}
