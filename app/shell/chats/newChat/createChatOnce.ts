import { directChatToListItem } from '#components/chat/list/directChatToListItem.ts';
import { createOnce } from '#core/api/createOnce.ts';
import type { DirectChat } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { createDirectChat, getDirectChats } from '#core/services/directChats.ts';
import { chatsWith } from './chatsWith.ts';

interface NewChat {
  readonly people: readonly number[];
  readonly type: DirectChat['type'];
  readonly name: string | null;
  /** The chats that there were before. */
  readonly existing: readonly ChatEntry[];
}

/** Creates a chat once, however often somebody has to try: two groups with the same people would split their talk. */
export function createChatOnce(ownCompanyUserId: number) {
  return createOnce<NewChat, Pick<DirectChat, 'id'>>(
    ({ people, type, name }) => createDirectChat(people, type, name),
    async ({ existing }, { people, name }) => {
      const answer = await getDirectChats();
      if (!answer.success) return answer;
      const chats = answer.chats.map((chat) => directChatToListItem(chat, ownCompanyUserId));
      const before = new Set(existing.map(({ id }) => id));
      const made = chatsWith(people, chats).find(({ id, title }) => !before.has(id) && title === name);
      return made && { success: true, id: Number(made.id) };
    },
  );
}
