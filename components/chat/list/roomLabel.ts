import type { Id } from '#core/lib/sameId.ts';
import { AI_ROOM, type RoomId, SUPPORT_ROOM } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';

type Companies = Pick<ChatEntry, 'client_company_id' | 'owner_company_id' | 'owner_company_name'>;

/** Who talks in a room of a task's or project's chat: a room is named by its company, or by what it is for. */
export type RoomSide = 'own' | 'client' | 'owner' | 'ticket' | 'ai' | 'other';

export function roomSide(room: RoomId, chat: Companies, ownCompanyId: Id | undefined): RoomSide {
  const is = (...rooms: readonly (RoomId | null | undefined)[]) => rooms.some((one) => String(one) === String(room));
  if (is('client', 1, chat.client_company_id)) return 'client';
  if (is('ticket', SUPPORT_ROOM)) return 'ticket';
  if (is(0, ownCompanyId)) return 'own';
  if (is(chat.owner_company_id)) return 'owner';
  return is(AI_ROOM) ? 'ai' : 'other';
}

/** What tells a room from the others of its chat; none for that of one's own company. */
export function roomLabel(room: RoomId, chat: Companies, ownCompanyId: Id | undefined): string | null {
  switch (roomSide(room, chat, ownCompanyId)) {
    case 'own':
      return null;
    case 'client':
      return 'Client';
    case 'ticket':
      return 'Ticket';
    case 'owner':
      return chat.owner_company_name || 'Owner';
    case 'ai':
      return 'AI';
    case 'other':
      return String(room);
  }
}
