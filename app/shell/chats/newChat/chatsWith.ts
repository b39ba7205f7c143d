import type { ChatEntry } from '#core/records/chatEntry.ts';

/** The chats that somebody has with exactly these people; a direct chat for one, groups for several. */
export function chatsWith(people: readonly number[], chats: readonly ChatEntry[]): readonly ChatEntry[] {
  const wanted = new Set(people);
  const type = wanted.size === 1 ? 'direct' : 'group';
  return chats.filter(({ chat_type, participants = [] }) => {
    const ids = new Set(participants.map(({ id }) => id));
    return chat_type === type && ids.size === wanted.size && people.every((id) => ids.has(id));
  });
}
