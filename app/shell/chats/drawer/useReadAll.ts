/*
 * Offers two actions that mark messages as read on the server and then bring the store in line.
 * Both run through `read`, which takes the service call, the chat fields to overwrite and the
 * texts for success and failure. The store changes only after the server has agreed, so a failure
 * leaves the counts as they were.
 */
import { useCallback, useContext } from 'react';
import { counted } from '#core/lib/counted.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { markAllTaskMessagesRead, markBotMessagesRead } from '#core/services/taskMessages.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

/** Marks the messages of all task chats as read, or those alone that bots wrote. */
export function useReadAll() {
  // Needs a `StoreContext` provider above it.
  const store = useContext(StoreContext)!;

  const read = useCallback(
    async (
      mark: typeof markAllTaskMessagesRead,
      fields: Partial<ChatEntry>,
      done: (count: number) => string,
      failed: string,
    ) => {
      const answer = await mark();
      if (!answer.success) return toastFailure(answer, failed);
      // The total and the chats change in one batch, so that the two stay in step. A total missing
      // from the answer counts as 0.
      store.batch(() => {
        store.setItem('unreadNumMessages', answer.total_unread_messages ?? 0);
        store.setItemFn('chats', (chats) =>
          chats.map((chat) => {
            const read = { ...chat, ...fields };
            // A chat found equal keeps its old object, so whatever compares by identity sees no
            // change in it.
            return isEqualObject(read, chat) ? chat : read;
          }),
        );
      });
      toastSuccess(done(answer.deleted ?? 0));
    },
    [store],
  );

  // Asks first and ends without a request if the answer is no.
  const readAll = async () => {
    const question = { title: 'Mark every task chat as read?', confirmLabel: 'Mark as read', danger: false };
    if (!(await confirmed(question))) return;
    await read(
      markAllTaskMessagesRead,
      { num_unread_messages: 0, unread_by_room: {} },
      (count) => `Marked ${counted(count, 'message')} as read.`,
      "Couldn't mark all as read.",
    );
  };
  // Resets only the quiet fields, so the unread counts of human messages in each chat stay.
  const readBots = () =>
    read(
      markBotMessagesRead,
      { has_quiet_unread: false, quiet_by_room: {} },
      (count) => `Cleared ${counted(count, 'bot message')}.`,
      "Couldn't clear those.",
    );
  return { readAll, readBots };
}
