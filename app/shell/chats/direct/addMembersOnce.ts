import { createOnce } from '#core/api/createOnce.ts';
import { momentOf, present } from '#core/lib/clock.ts';
import type { ChatMessage, DirectChatDetails } from '#core/records/chat.ts';
import { addMembersToChat, getDirectChatDetails, getDirectChats } from '#core/services/directChats.ts';

interface NewMembers {
  readonly added: readonly number[];
  /** Who is in the chat already. */
  readonly members: readonly number[];
  readonly withHistory: boolean;
}

/** How far the server's clock may be off, in milliseconds. */
const TOLERANCE = 5000;

/** What the chat has become. */
interface Added {
  readonly action: 'created_new_group' | 'added_to_existing';
  readonly chat: DirectChatDetails;
  readonly system_message?: ChatMessage;
}

/** Adds people to a chat once, however often somebody has to try: a second new group would split their talk. */
export function addMembersOnce(chatId: number, isGroup: boolean) {
  let sentAt = 0;
  return createOnce<NewMembers, Added>(
    ({ added, withHistory }) => {
      sentAt = present();
      return addMembersToChat(chatId, added, withHistory);
    },
    async ({ added, members, withHistory }) => {
      const everybody = new Set([...members, ...added]);
      const isWhole = ({ active_members }: DirectChatDetails) =>
        active_members.length === everybody.size &&
        active_members.every(({ company_user_id }) => everybody.has(company_user_id));
      if (isGroup && withHistory) {
        const chat = await getDirectChatDetails(chatId);
        if (!chat.success) return chat;
        return isWhole(chat) ? { success: true, action: 'added_to_existing', chat } : undefined;
      }
      const answer = await getDirectChats();
      if (!answer.success) return answer;
      const chat = answer.chats.find(
        (made) => made.type === 'group' && isWhole(made) && (momentOf(made.created_at) ?? 0) >= sentAt - TOLERANCE,
      );
      return chat && { success: true, action: 'created_new_group', chat };
    },
  );
}
