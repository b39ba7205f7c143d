/*
 * Shows the chat of the open task by joining the task from its context with the conversation and
 * rooms kept for its id. What is done to messages goes to the conversation or the draft service,
 * while assignees, files and the loading state go back to the open task. The chosen room belongs
 * to the parent, which gets each new choice through `onRoom` and hands it back as `room`.
 */
import { useMemo } from 'react';
import { useWrittenRooms } from '#components/chat/composer/useWrittenRooms.ts';
import { useConversation } from '#components/chat/conversation/useConversation.ts';
import { RichChatPanel } from '#components/chat/richText/RichChatPanel.tsx';
import { richMessages } from '#components/chat/richText/richMessages.ts';
import { isGuest } from '#components/people/isGuest.ts';
import { present } from '#core/lib/clock.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { sendTaskDraftMessage } from '#core/services/taskMessages.ts';
import { memoizeByList } from '#core/store/memoizeByList.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { useOpenTask } from '../open/openTask.ts';
import { useTaskPeople } from '../people/useTaskPeople.ts';
import { useChatTask } from './useChatTask.ts';
import { useTaskRooms } from './useTaskRooms.ts';

interface TaskChatProps {
  /** The room on show; none until one was chosen. */
  readonly room: RoomId | undefined;
  readonly onRoom: (room: RoomId) => void;
}

/** The task's chat as it stands in the task's own dialog: in formatted messages. */
export function TaskChat({ room, onRoom }: TaskChatProps) {
  const task = useOpenTask();
  const { openTaskId: id, taskData } = task;
  // Until there is user data the id is 0, and `sender` carries that 0 too.
  const me = useSelect('userData', (userData) => userData?.companyUser.id) ?? 0;
  const guestUserIds = useSelect('company_users', guestsAmong);
  const conversation = useConversation('task', id);
  const { failure, add, hasOlder } = conversation;
  // The thread of a task's chat has the id of the task itself.
  const sender = { thread_id: id, company_user_id: me };
  const { rooms, firstRoom } = useTaskRooms(conversation, useWrittenRooms('task', id, 'formattedMessage'));
  // The room type becomes the tab's id, so that `room` and `firstRoom` can be matched against it.
  const tabs = useMemo(() => rooms.map(({ roomType, ...others }) => ({ ...others, id: roomType })), [rooms]);
  const { mentionList } = useTaskPeople(taskData, task.projectUsersForTask);
  // A room that isn't among the tabs gives way to the first tab. Without tabs this is undefined,
  // and then `hasMore` is false.
  const shown = tabs.find((tab) => sameId(tab.id, room ?? firstRoom)) ?? tabs[0];
  // Of a change that the panel makes to the task only `due_date` is passed on, and nothing while
  // there is no `chatTask`.
  const { chatTask, setDueDate, onFollowTask } = useChatTask();

  // Must stay below the hooks, since React needs the same ones in each render.
  if (failure) {
    return (
      <FailureNotice className="m-4" onRetry={conversation.reload}>
        {failure.message}
      </FailureNotice>
    );
  }
  return (
    <RichChatPanel
      {...richMessages(conversation.post, sender)}
      onCreateDraftMessage={(message) =>
        sendTaskDraftMessage({ ...sender, task_id: id, message, timestamp: present() })
      }
      taskId={id}
      projectId={taskData.project_id}
      ownerId={taskData.owner}
      taskData={chatTask}
      setTaskData={(change) => chatTask && setDueDate(change(chatTask).due_date)}
      onFollowTask={onFollowTask}
      assigned={task.assigned}
      onAssignUsers={task.onAddNewUser}
      mentionUsers={mentionList}
      guestUserIds={guestUserIds}
      tabs={tabs}
      chatRoom={shown?.id}
      setChatRoom={onRoom}
      unread={task.details?.task ?? (task.isLoading ? 'pending' : undefined)}
      fetchLoading={conversation.isLoading}
      hasMore={shown !== undefined && hasOlder(shown.id)}
      onLoadMore={conversation.loadOlder}
      markRead={conversation.markRead}
      resend={conversation.resend}
      discard={conversation.discard}
      tick={conversation.tick}
      updateMessage={(message) => conversation.edit(message.id, message.message)}
      deleteMessage={(message) => conversation.remove(message.id)}
      setInternalMessages={add}
      prevDraftMessage={task.details?.draft_message}
      onUploadFiles={(sent) =>
        task.setFiles((files) => [...files, ...sent.map((file) => ({ ...file, name: file.name ?? '' }))])
      }
      onLoading={(text) => task.setLoading(text === 'updating' ? text : '')}
    />
  );
}

/**
 * Stands outside the component so that what it remembers lasts from one render to the next.
 */
const guestsAmong = memoizeByList((people: readonly CompanyUser[]) => people.filter(isGuest).map(({ id }) => id));
