import { useEffect, useSyncExternalStore } from 'react';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import type { ChatRoom } from '../chatRoom.ts';
import type { MessageDetails } from '../conversation/conversation.ts';
import { isBegun, subscribeToDrafts, typedAt } from './useMessageDraft.ts';
import { writing } from './writing.ts';

/**
 * The client for whom the message at `place` is begun. Clients without a company have rooms of the same type, so a colleague
 * who moves the task to another of them gives that one the room: `isOthers` by then.
 */
export function useAddressee(place: string, { clientId }: Pick<ChatRoom, 'clientId'>) {
  const kept = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().get(place)?.client);
  const written = useSyncExternalStore(writing.subscribe, () => writing.now().get(place)?.client);
  const hasBegun = useSyncExternalStore(subscribeToDrafts, () => isBegun(place));
  const client = (hasBegun ? kept : undefined) ?? written ?? clientId;
  useEffect(() => {
    const mark = hasBegun ? client : undefined;
    if (mark !== kept) unsentTexts.keep(place, { ...(mark && { text: typedAt(place) }), client: mark });
  }, [place, kept, hasBegun, client]);
  return { client, isOthers: clientId !== undefined && client !== clientId };
}

/** What tells the server for whom a message is, which it refuses once that is somebody else. */
export const meantFor = (client: string | undefined): MessageDetails | undefined =>
  client === undefined ? undefined : { client_id: client };
