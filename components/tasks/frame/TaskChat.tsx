import { useMemo } from 'react';
import { useConversation } from '#components/chat/conversation/useConversation.ts';
import { RichChatPanel } from '#components/chat/richText/RichChatPanel.tsx';
import type { SentFile } from '#components/chat/richText/richChatProps.ts';
import { toServerRoom } from '#components/chat/ticketRoom.ts';
import { isGuest } from '#components/people/isGuest.ts';
import { useAssignableUsers } from '#components/people/useAssignableUsers.ts';
import { present } from '#core/lib/clock.ts';
import { sameId } from '#core/lib/sameId.ts';
import { type RoomId, SUPPORT_ROOM } from '#core/records/chat.ts';
import { type NewTaskMessage, sendTaskDraftMessage, sendTaskMessage } from '#core/services/taskMessages.ts';
import { settings } from '#core/settings.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { useOpenTask } from '../open/openTask.ts';
import { useChatTask } from './useChatTask.ts';
import { useTaskRooms } from './useTaskRooms.ts';

interface TaskChatProps {
  /** The room on show; none until one was chosen. */
  readonly room: RoomId | undefined;
  readonly onRoom: (room: RoomId) => void;
}

/** The task's chat as it stands in the task's own dialog. */
export function TaskChat({ room, onRoom }: TaskChatProps) {
  const task = useOpenTask();
  const { openTaskId: id, taskData, details, assigned, saved } = task;
  const me = useSelect('userData', (userData) => userData);
  const colleagues = useSelect('company_users', (people) => people);
  const conversation = useConversation('task', id);
  const { failure, add, hasOlder, loadOlder } = conversation;
  const { rooms } = useTaskRooms(conversation);

  const active = useMemo(() => colleagues.filter(({ status }) => status === 'active'), [colleagues]);
  const people = useAssignableUsers({
    companyUsers: active,
    projectUsers: task.projectUsersForTask,
    userData: me ?? null,
  });
  const mentionUsers = useMemo(
    () => people.mentionUsers.map((user) => ({ ...user, isProjectUser: people.projectUsersList.includes(user) })),
    [people.mentionUsers, people.projectUsersList],
  );
  const { chatTask, setDueDate, onFollowTask } = useChatTask();
  const tabs = useMemo(() => rooms.map(({ roomType, ...others }) => ({ ...others, id: roomType })), [rooms]);
  const isOwnTicket =
    taskData.project_id === settings.SUPPORT_PROJECT_ID &&
    sameId(taskData.owner, me?.companyUser.id) &&
    !settings.OPERATOR_USER_IDS.includes(me?.user_id ?? 0) &&
    !task.projectUsersForTask.some(({ user_id }) => sameId(user_id, me?.user_id));
  const shown = room ?? (isOwnTicket ? 'ticket' : undefined);
  const current = tabs.find((tab) => sameId(tab.id, shown)) ?? tabs[0];

  async function send(to: RoomId, fields: Pick<NewTaskMessage, 'id' | 'message'> & Partial<NewTaskMessage>) {
    const room_type = toServerRoom(to);
    const answer = await sendTaskMessage({
      ...fields,
      task_id: id,
      thread_id: id,
      room_type,
      is_support: sameId(room_type, SUPPORT_ROOM) ? 1 : 0,
      company_user_id: me!.companyUser.id,
      timestamp: present(),
    });
    if (answer.success) add(answer.message);
    return answer.success ? { success: true as const } : answer;
  }

  if (failure) {
    return (
      <FailureNotice className="m-4" onRetry={conversation.reload}>
        {failure.message}
      </FailureNotice>
    );
  }
  return (
    <RichChatPanel
      taskId={id}
      projectId={taskData.project_id}
      ownerId={taskData.owner}
      taskData={chatTask}
      setTaskData={(change) => chatTask && setDueDate(change(chatTask).due_date)}
      onFollowTask={onFollowTask}
      assigned={assigned}
      tabs={tabs}
      chatRoom={current?.id}
      setChatRoom={onRoom}
      guestUserIds={colleagues.filter(isGuest).map((guest) => guest.id)}
      mentionUsers={mentionUsers}
      fetchLoading={conversation.isLoading}
      hasMore={current !== undefined && hasOlder(current.id)}
      onLoadMore={loadOlder}
      markRead={conversation.markRead}
      resend={conversation.resend}
      discard={conversation.discard}
      onCreateTextMessage={(message, previews, to, messageId) =>
        send(to, { id: messageId, message, metadata: JSON.stringify(previews) })
      }
      onCreateFileMessage={(file, to) => send(to, toFileMessage(file))}
      onUploadFiles={(files) =>
        task.handleAutoUpdateTask('attachments', [...(saved?.files ?? []), ...files.map(toAttachment)])
      }
      prevDraftMessage={details?.draft_message}
      onCreateDraftMessage={(message) =>
        sendTaskDraftMessage({
          task_id: id,
          thread_id: id,
          message,
          company_user_id: me!.companyUser.id,
          timestamp: present(),
        })
      }
      updateMessage={(message) => conversation.edit(message.id, message.message)}
      deleteMessage={(message) => conversation.remove(message.id)}
      onAssignUsers={task.onAddNewUser}
      setInternalMessages={add}
      onLoading={(text) => task.setLoading(text === 'updating' ? text : '')}
    />
  );
}

const toFileMessage = ({ token, name, file_path, thumbnail_path, type }: SentFile) => ({
  ...(token && { id: token }),
  message: name ?? '',
  is_file: true as const,
  file_path,
  thumbnail: thumbnail_path,
  file_type: type,
});

const toAttachment = ({ name, ...file }: SentFile) => ({ ...file, name: name ?? '' });
