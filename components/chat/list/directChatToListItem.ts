/*
 * Turns a direct or group chat into a list entry, leaving out one's own company user and sorting
 * the others by id, so that names and avatars stand in the same order however the members arrive.
 */
import { colorForId } from '#core/lib/colors.ts';
import type { DirectChat } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';

/** A direct or group chat as the lists hold it: with the others who are in it. */
export function directChatToListItem(chat: DirectChat, ownCompanyUserId: number): ChatEntry {
  // `||` passes over empty strings too: the time falls back from the last message to the update,
  // then to the creation.
  return {
    id: chat.id,
    chat_type: chat.type,
    title: chat.name || null,
    display_name: chat.display_name,
    participants: chat.active_members
      .filter((member) => member.company_user_id !== ownCompanyUserId)
      .toSorted((a, b) => a.company_user_id - b.company_user_id)
      .map(({ company_user_id: id, company_user: { name, color, user } }) => ({
        id,
        name: user.name || name || 'Unknown',
        color: color || colorForId(id),
        avatar: user.image_url || null,
      })),
    last_task_message_created_at: chat.last_message?.created_at || chat.updated_at || chat.created_at,
    num_unread_messages: chat.unread_count,
  };
}
