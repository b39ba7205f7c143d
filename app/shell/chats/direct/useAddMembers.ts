/*
 * Turns the answer to adding people into the page's next step. A failure gives a toast and false;
 * success gives true, after a `chatUpdated` event for a new group or a call of `onAdded` for the
 * chat that stays.
 */
import { useMemo } from 'react';
import { raisePageEvent } from '#core/navigation/pageEvents.ts';
import type { ChatMessage, DirectChatDetails } from '#core/records/chat.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { addMembersOnce } from './addMembersOnce.ts';

interface Person {
  readonly id: number;
}

/** Brings people into a chat, or into the new group that the server makes of it; the page then opens that one. */
export function useAddMembers(
  chatId: number,
  isGroup: boolean,
  members: readonly Person[],
  onAdded: (chat: DirectChatDetails, line: ChatMessage | undefined) => void,
) {
  // Kept across renders, because `addMembersOnce` remembers in its closure when it last sent; a
  // new one per render would forget that between two tries.
  const addOnce = useMemo(() => addMembersOnce(chatId, isGroup), [chatId, isGroup]);
  return async (people: readonly Person[], withHistory: boolean): Promise<boolean> => {
    const ids = (those: readonly Person[]) => those.map(({ id }) => id);
    const { outcome, answer } = await addOnce({ added: ids(people), members: ids(members), withHistory });
    if (outcome !== 'done') {
      toastFailure(answer, 'Failed to add members. Please try again.');
      return false;
    }
    if (answer.action === 'created_new_group') raisePageEvent('chatUpdated', answer.chat);
    else onAdded(answer.chat, answer.system_message);
    return true;
  };
}
