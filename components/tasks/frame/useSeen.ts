import { useContext, useEffect } from 'react';
import { markTaskSeen } from '#core/services/taskMessages.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { patchTask } from '#core/tasks/patchTask.ts';
import { useOpenTask } from '../open/openTask.ts';

/** The shared room: the others are read as they are shown. */
const FOR_ALL = 0;

/** The open task is not new any more, nor is what the list of activity tells of it. */
export function useSeen(): void {
  const store = useContext(StoreContext)!;
  const { openTaskId: id, saved } = useOpenTask();
  const isLoaded = saved !== undefined;
  const isNew = saved?.is_unseen === true;

  useEffect(() => {
    if (!isLoaded) return;
    const { notifications } = store.now();
    const isNews = (row: (typeof notifications)[number]) => row.unread && row.task_id === id;
    if (!notifications.some(isNews)) return;
    const rest = notifications.map((row) => (isNews(row) ? { ...row, unread: false } : row));
    store.batch(() => {
      store.setItem('notifications', rest);
      store.setItem(
        'unreadNotificationExist',
        rest.some(({ unread }) => unread),
      );
    });
  }, [store, id, isLoaded]);

  useEffect(() => {
    if (!isNew) return;
    void markTaskSeen(id, FOR_ALL).then((answer) => {
      if (!answer.success) return;
      patchTask(store, id, { is_unseen: false });
      if (typeof answer.total_unread_messages === 'number') {
        store.setItem('unreadNumMessages', answer.total_unread_messages);
      }
    });
  }, [store, id, isNew]);
}
