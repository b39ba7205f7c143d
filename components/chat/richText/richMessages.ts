import { present } from '#core/lib/clock.ts';
import { sameId } from '#core/lib/sameId.ts';
import { type ChatMessage, type RoomId, SUPPORT_ROOM } from '#core/records/chat.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Task } from '#core/records/task.ts';
import { type NewTaskMessage, sendTaskDraftMessage, sendTaskMessage } from '#core/services/taskMessages.ts';
import { toServerRoom } from '../ticketRoom.ts';
import type { RichChatPanelProps, SentFile } from './richChatProps.ts';

type Senders = Pick<RichChatPanelProps, 'onCreateTextMessage' | 'onCreateFileMessage' | 'onCreateDraftMessage'>;

/** What sends the messages of somebody on a task; `add` gets each as the server has stored it. */
export function richMessages(
  taskId: Task['id'],
  company_user_id: CompanyUser['id'],
  add: (message: ChatMessage) => void,
): Senders {
  const shared = () => ({ task_id: taskId, thread_id: taskId, company_user_id, timestamp: present() });

  async function send(room: RoomId, fields: Partial<NewTaskMessage> & Pick<NewTaskMessage, 'message'>) {
    const room_type = toServerRoom(room);
    const is_support = sameId(room_type, SUPPORT_ROOM) ? 1 : 0;
    const answer = await sendTaskMessage({ ...shared(), ...fields, room_type, is_support });
    if (!answer.success) return answer;
    add(answer.message);
    return { success: true } as const;
  }

  return {
    onCreateTextMessage: (message, previews, room, id) =>
      send(room, { id, message, metadata: JSON.stringify(previews) }),
    onCreateFileMessage: (file, room) => send(room, toMessage(file)),
    onCreateDraftMessage: (message) => sendTaskDraftMessage({ ...shared(), message }),
  };
}

const toMessage = ({ token, name, file_path, thumbnail_path, type }: SentFile) => ({
  ...(token && { id: token }),
  message: name ?? '',
  is_file: true as const,
  file_path,
  thumbnail: thumbnail_path,
  file_type: type,
});
