import type { RoomId } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import type { ChatViewer } from '../chatViewer.ts';

/** Where somebody talks in a chat that is one line: the team among itself, a guest with the team. */
export function usualRoom({ client_company_id }: ChatEntry, { companyId, isGuest }: ChatViewer): RoomId | undefined {
  return isGuest ? client_company_id || 'client' : companyId;
}
