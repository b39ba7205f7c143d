/*
 * Turns chat events into changes of the store, and returns a notice where the person should be
 * told of a message. Who an event concerns is decided in different ways: by users_list for
 * invoices and direct chats, by authorship for tasks and projects, and by users_to_notify for the
 * notice itself. The message is put into the state whole, with the time it came, for whoever
 * listens to that key. Counts come from the server where the event carries them and are otherwise
 * raised by one.
 */
import { present } from '../lib/clock.ts';
import { sameId } from '../lib/sameId.ts';
import type { Amount } from '../records/amount.ts';
import { changeRow } from '../store/lists.ts';
import type { EventHandlers } from './eventHandler.ts';
import type { ChatEvent } from './events.ts';
import { directMessageNotice, invoiceMessageNotice, projectMessageNotice, taskMessageNotice } from './notices.ts';
import { isAmong, type Person } from './person.ts';

/** The support room, as `roomType` names it; its `room_type` is -1. */
const SUPPORT_ROOM_TYPE = 1;

/** Messages of every chat, what happens to them, and who has read them. */
export const messageEvents: EventHandlers = {
  TASK_MESSAGE(store, event, me) {
    // The list may be an array or an object with any keys, so its values are searched for the
    // person's membership.
    const unread = Object.values(event.total_unread_messages_list ?? []).find((row) =>
      sameId(row.company_user_id, me.companyUserId),
    );
    // Without a row for the person this is 0, even though the task's own count below goes up by
    // one.
    const taskUnread = countOf(unread?.task_num_unread_messages);
    // An event that names no total leaves the old one, where countOf alone would set it to 0.
    if (unread?.total_unread_messages !== undefined) {
      store.setItem('unreadNumMessages', countOf(unread.total_unread_messages));
    }

    // The room type may be the text '1', hence the conversion before the comparison.
    if (Number(event.roomType) === SUPPORT_ROOM_TYPE && !sameId(event.user_id, me.userId)) {
      store.setItemFn('myTickets', (tickets) =>
        changeRow(tickets, event.task_id, (ticket) => ({
          unread_message_count: countOf(ticket.unread_message_count) + 1,
        })),
      );
    }
    // The person's own message leaves the count alone. For others, a row with '3' sets 3, while a
    // task at 1 without a row goes to 2.
    if (!sameId(event.company_user_id, me.companyUserId)) {
      store.setItemFn('tasks', (tasks) =>
        changeRow(tasks, event.task_id, (task) =>
          unread
            ? { num_unread_messages: taskUnread, has_quiet_unread: unread.task_has_quiet_unread }
            : { num_unread_messages: countOf(task.num_unread_messages) + 1 },
        ),
      );
    }
    if (isFromOther(event, me)) store.setItem('unreadNotificationExist', true);
    // Own messages are passed on as well; only the counts, the mark and the notice leave them out.
    store.setItem('newMessage', {
      ...event,
      num_unread_messages: taskUnread,
      is_system: event.type === 'system',
      _receivedAt: present(),
    });
    if (isFromOther(event, me) && isAmong(event.users_to_notify, me)) return taskMessageNotice(event);
  },

  PROJECT_MESSAGE(store, event, me) {
    if (!sameId(event.company_user_id, me.companyUserId)) {
      store.setItemFn('projects', (projects) =>
        changeRow(projects, event.project_id, (project) => ({
          num_unread_messages: countOf(project.num_unread_messages) + 1,
        })),
      );
    }
    if (isFromOther(event, me)) store.setItem('unreadNotificationExist', true);
    store.setItem('newMessage', { ...event, _receivedAt: present() });
    if (isFromOther(event, me) && isAmong(event.users_to_notify, me)) return projectMessageNotice(event);
  },

  // Being in users_list is needed to get the message at all; users_to_notify adds the notice.
  // Neither the counts nor the unread mark change here.
  INVOICE_MESSAGE(store, event, me) {
    if (!isAmong(event.users_list, me)) return;
    store.setItem('newMessage', { ...event, _receivedAt: present() });
    if (isAmong(event.users_to_notify, me)) return invoiceMessageNotice(event);
  },

  DIRECT_CHAT_MESSAGE(store, event, me) {
    if (!isAmong(event.users_list, me)) return;
    store.setItem('newDirectChatMessage', { ...event, receivedAt: present() });
    // Somebody who is in the chat but not to be notified still gets the message, without a mark or
    // a notice.
    if (!isAmong(event.users_to_notify, me)) return;
    store.setItem('unreadNotificationExist', true);
    return directMessageNotice(event);
  },

  TASK_MESSAGE_DELETED(store, event) {
    store.setItem('deletedMessage', { ...event, _receivedAt: present() });
  },

  DIRECT_CHAT_MESSAGE_DELETED(store, event, me) {
    if (isAmong(event.users_list, me)) {
      store.setItem('deletedDirectChatMessage', { ...event, _receivedAt: present() });
    }
  },

  READ_MESSAGE(store, event, me) {
    if (isAmong(event.users_list, me)) store.setItem('unreadNumMessages', countOf(event.total_unread_messages));
  },

  // A receipt tells that somebody else has read, so the person's own is left out.
  READ_RECEIPT(store, event, me) {
    if (!sameId(event.company_user_id, me.companyUserId)) {
      store.setItem('newReadReceipt', { ...event, receivedAt: present() });
    }
  },
};

/**
 * Goes by the nested user, whereas the counts above compare the membership or the outer user id.
 */
function isFromOther({ user }: ChatEvent, me: Person): boolean {
  return !sameId(user?.user_id, me.userId);
}

/** Counts may arrive as text; a missing one is 0. */
function countOf(value: Amount | null | undefined): number {
  // Text that is no number gives NaN, which also becomes 0, so adding one to a count cannot spoil
  // it.
  return Number(value) || 0;
}
