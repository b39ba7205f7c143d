import { useEffect } from 'react';
import { useWrittenRooms } from '#components/chat/composer/useWrittenRooms.ts';
import { useConversation } from '#components/chat/conversation/useConversation.ts';
import { useDueDateActions } from '#components/chat/message/activity/useDueDateActions.ts';
import { ChatPanel } from '#components/chat/panel/ChatPanel.tsx';
import type { UnreadByRoom } from '#components/chat/panel/readUpTo.ts';
import { takeOverRefused } from '#components/chat/richText/takeOverRefused.ts';
import { useAskedRoom } from '#components/chat/rooms/useAskedRoom.ts';
import { useRoomCounts } from '#components/chat/rooms/useRoomCounts.ts';
import { toServerRoom } from '#components/chat/ticketRoom.ts';
import { useTypingInRooms } from '#components/chat/typing/useTypingInRooms.ts';
import { useChatTask } from '#components/tasks/frame/useChatTask.ts';
import { useTaskRooms } from '#components/tasks/frame/useTaskRooms.ts';
import { useOpenTask } from '#components/tasks/open/openTask.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { Task } from '#core/records/task.ts';
import { usePinnedRooms } from '../rooms/usePinnedRooms.ts';

interface TaskChatPanelProps {
  /** As far as it is known before the task is loaded. */
  readonly projectId: Task['project_id'] | undefined;
  /** The room to show first. */
  readonly initialRoom: RoomId | undefined;
  /** What was new before the chat counted as read. */
  readonly unread: UnreadByRoom | undefined;
  /** Whether the task was opened to write there. Who wants to read it leaves with one Escape. */
  readonly isForChat: boolean;
}

/** The chat of the open task. */
export function TaskChatPanel({ projectId, initialRoom, unread, isForChat }: TaskChatPanelProps) {
  const { openTaskId: id, details, isLoading } = useOpenTask();
  const conversation = useConversation('task', id);
  const { keepRefused } = conversation;
  useEffect(() => void takeOverRefused('task', id, keepRefused), [id, keepRefused]);
  const written = useWrittenRooms('task', id);
  const { rooms, firstRoom, mentionableUsers, projectMembers } = useTaskRooms(conversation, written, {
    projectId,
    room: initialRoom,
  });
  const { unread_by_room: told, quiet_by_room: quiet } = details?.task ?? {};
  const tabs = useTypingInRooms('task', id, useRoomCounts(rooms, { told, quiet, live: conversation.unread }, partsOf));
  const { chatTask, setDueDate, onFollowTask } = useChatTask();
  const dueDate = chatTask?.due_date ?? conversation.first?.due_date ?? null;
  const onDueDateAction = useDueDateActions(id, dueDate, setDueDate, conversation);

  return (
    <ChatPanel
      {...usePinnedRooms('task', id)}
      entityType="task"
      entityId={id}
      conversation={useAskedRoom(conversation, tabs, initialRoom, isLoading)}
      defaultRoom={initialRoom ?? firstRoom}
      tabs={tabs}
      unread={unread ?? details?.task ?? (isLoading ? 'pending' : undefined)}
      autoFocusInput={isForChat}
      mentionableUsers={mentionableUsers}
      projectMembers={projectMembers}
      taskData={chatTask}
      taskMembershipReady={chatTask !== undefined}
      onFollowTask={onFollowTask}
      onDueDateAction={(...action) => void onDueDateAction(...action)}
    />
  );
}

/** The client's room has a name or a number on the server. */
const partsOf = (room: RoomId) => (room === 'client' ? ['client', '1'] : [String(toServerRoom(room))]);
