import { useCallback, useEffect, useMemo } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { LiveMessage } from '#core/realtime/events.ts';
import type { Notification } from '#core/records/chat.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { getChats } from '#core/services/chats.ts';
import { addMissing } from '#core/store/lists.ts';
import { useAppContext, useStoreEvent } from '#core/store/useAppContext.ts';
import { usePages } from '#ui/loading/usePages.ts';

type Rows = readonly Notification[];

/** What one member did, or everybody: page by page, newest first, with what happens meanwhile. */
export function useActivity(memberId: CompanyUser['id'] | undefined) {
  const { state, setItem, setItemFn } = useAppContext();
  const { notifications, userData } = state;
  const setNotifications = useCallback(
    (update: (now: Rows) => Rows) => setItemFn('notifications', update),
    [setItemFn],
  );
  const pages = usePages(
    `member ${memberId}`,
    ({ page }, signal) => getChats(memberId, page, signal),
    (answer) => ({ rows: answer.notifications, hasMore: answer.has_more }),
    [notifications, setNotifications],
  );

  const { latest, isLoading, change } = pages;
  useEffect(() => {
    if (latest) setItem('unreadNotificationExist', latest.unread_notification_exist);
  }, [latest, setItem]);

  useStoreEvent('newMessage', (message) => {
    if (message.type !== 'task_updated') return;
    const isNews = !sameId(message.company_user_id, userData?.companyUser.id);
    change((rows) => addMissing(rows, [toNotification(message, isNews)], false));
    if (isNews) setItem('unreadNotificationExist', true);
  });

  const rows = useMemo(
    () =>
      notifications
        .filter((row) => memberId === undefined || sameId(row.company_user_id, memberId))
        .sort((a, b) => b.timestamp - a.timestamp),
    [notifications, memberId],
  );
  // Stays when the request fails: the activity of an earlier opening is still worth reading.
  return { ...pages, data: isLoading ? undefined : rows };
}

function toNotification(message: LiveMessage, unread: boolean): Notification {
  return {
    id: message.id ?? '',
    task_id: message.task_id ?? '',
    company_user_id: message.company_user_id ?? 0,
    created_at: message.created_at ?? '',
    updated_at: message.created_at,
    is_support: message.is_support ?? 0,
    message: typeof message.message === 'string' ? message.message : '',
    type: 'task_updated',
    task_title: message.title ?? '',
    unread,
    timestamp: message.timestamp ?? message._receivedAt,
  };
}
