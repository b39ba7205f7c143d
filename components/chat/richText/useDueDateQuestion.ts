import { useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { isDoneStatus } from '#core/lib/statuses.ts';
import type { RoomId } from '#core/records/chat.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import type { DueDateAction } from '../chatContext.ts';
import { useDueDateActions } from '../message/activity/useDueDateActions.ts';
import type { RichChatPanelProps } from './richChatProps.ts';

const nothing = () => undefined;

/** Whether the viewer is asked about the due date of their task, and what their answers do. Each answer ends the question. */
export function useDueDateQuestion(
  {
    taskId,
    taskData,
    setTaskData,
    setInternalMessages = nothing,
    setIsSystemChange,
    onLoading,
    prevDraftMessage,
  }: RichChatPanelProps,
  room: RoomId,
  viewerId: number,
) {
  const { setItem, setItemFn, getItem } = useAppContext();
  const isDone = useSelect('statusLists', (rows) => isDoneStatus(taskData?.status, rows));
  const occasion = `${taskId} ${room} ${prevDraftMessage}`;
  const [answered, setAnswered] = useState<string>();
  const dueDate = taskData?.due_date ?? null;
  const act = useDueDateActions(
    String(taskId),
    dueDate,
    (due_date) => setTaskData?.((task) => ({ ...task, due_date })),
    { add: setInternalMessages, takeAway: nothing },
  );

  const onDueDateAction: DueDateAction = async (...action) => {
    setAnswered(occasion);
    onLoading?.('updating');
    const answer = await act(...action);
    if (answer) {
      setIsSystemChange?.(true);
      if (getItem('chats').some(({ id }) => sameId(id, taskId))) {
        setItemFn('chats', (chats) =>
          chats.map((chat) => (sameId(chat.id, taskId) ? { ...chat, is_system: false, num_unread_messages: 0 } : chat)),
        );
        setItem('unreadNumMessages', answer.total_unread_messages ?? getItem('unreadNumMessages'));
      }
    } else setAnswered(undefined);
    onLoading?.('');
  };
  return {
    isAsked: taskData !== undefined && answered !== occasion && sameId(taskData.owner, viewerId) && !isDone,
    onDueDateAction,
  };
}
