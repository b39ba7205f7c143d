import { useEffectEvent, useLayoutEffect, useMemo, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { LiveMessage } from '#core/realtime/events.ts';
import type { Notification } from '#core/records/chat.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { getChats } from '#core/services/chats.ts';
import { useAppContext, useStoreEvent } from '#core/store/useAppContext.ts';
import { useLatest } from '#ui/hooks/useLatest.ts';

/** What one member did, or everybody: page by page, newest first, with what happens meanwhile. */
export function useActivity(memberId: CompanyUser['id'] | undefined) {
  const { state, setItem, addItems, batch } = useAppContext();
  const { notifications, userData, isNotificationsInitialLoading: isLoading } = state;
  const begin = useLatest();
  const [loaded, setLoaded] = useState({ page: 0, hasMore: false });
  const [isLoadingMore, setIsLoadingMore] = useState(false);
  const [hasFailed, setHasFailed] = useState(false);

  function load(page: number) {
    const isLatest = begin();
    void getChats(memberId, page).then((answer) => {
      if (!isLatest()) return;
      batch(() => {
        setItem('isNotificationsInitialLoading', false);
        if (!answer.success) return;
        if (page > 1) return addItems('notifications', answer.notifications);
        setItem('notifications', answer.notifications);
        setItem('unreadNotificationExist', answer.unread_notification_exist);
      });
      if (answer.success) setLoaded({ page, hasMore: answer.has_more });
      setHasFailed(!answer.success);
      setIsLoadingMore(false);
    });
  }

  const loadFirst = () => {
    setItem('isNotificationsInitialLoading', true);
    load(1);
  };
  const loadMore = () => {
    if (!loaded.hasMore || isLoadingMore) return;
    setIsLoadingMore(true);
    load(loaded.page + 1);
  };
  const start = useEffectEvent(loadFirst);
  useLayoutEffect(() => start(), []); // before the rows of an earlier opening are seen

  useStoreEvent('newMessage', (message) => {
    if (message.type !== 'task_updated') return;
    const isNews = !sameId(message.company_user_id, userData?.companyUser.id);
    addItems('notifications', [toNotification(message, isNews)], false);
    if (isNews) setItem('unreadNotificationExist', true);
  });

  const rows = useMemo(
    () =>
      notifications
        .filter((row) => memberId === undefined || sameId(row.company_user_id, memberId))
        .sort((a, b) => b.timestamp - a.timestamp),
    [notifications, memberId],
  );

  return {
    rows,
    isLoading,
    isLoadingMore,
    /** How many pages there are so far. */
    pages: loaded.page,
    loadMore,
    /** Asks again for the page that did not come; none while all is well. */
    retry: !hasFailed || isLoading || isLoadingMore ? undefined : loaded.page === 0 ? loadFirst : loadMore,
  };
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
