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
export function useAddressee(
  place: string,
  { clientId, isClosed: isLost = false }: Pick<ChatRoom, 'clientId' | 'isClosed'>,
) {
  const kept = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().get(place)?.client);
  const written = useSyncExternalStore(writing.subscribe, () => writing.now().get(place));
  const hasBegun = useSyncExternalStore(subscribeToDrafts, () => isBegun(place));
  const client = (hasBegun ? kept : undefined) ?? written?.client ?? clientId;
  useEffect(() => {
    const mark = hasBegun ? client : undefined;
    if (mark !== kept) unsentTexts.keep(place, { ...(mark && { text: typedAt(place) }), client: mark });
  }, [place, kept, hasBegun, client]);
  const isOthers = clientId !== undefined && client !== clientId;
  const isClosed = isOthers || isLost;
  // Whoever writes there as it closes has its field until they pause, or letters were lost.
  return { client, isOthers, isClosed, isShut: isClosed && !written };
}

/** What tells the server for whom a message is, which it refuses once that is somebody else. */
export const meantFor = (client: string | undefined): MessageDetails | undefined =>
  client === undefined ? undefined : { client_id: client };
