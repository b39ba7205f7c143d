import { useMemo, useSyncExternalStore } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import type { ChatType, RoomId } from '#core/records/chat.ts';
import { partsAt } from '#core/session/unsentKinds.ts';
import { useChatViewer } from '../chatViewer.ts';
import { type DraftKind, draftPlaces, isBegun, subscribeToDrafts } from './useMessageDraft.ts';
import { writing } from './writing.ts';

const NONE: readonly RoomId[] = [];

/**
 * The rooms of a chat in which the person writes, or has begun, a message of that kind; none for guests, who have one
 * room alone. What an earlier version has kept for the whole chat is for the person's own company.
 */
export function useWrittenRooms(type: ChatType, id: Id, kind: DraftKind = 'message'): readonly RoomId[] {
  const { isGuest, companyId } = useChatViewer();
  const rooms = useSyncExternalStore(subscribeToDrafts, () =>
    draftPlaces(type, id, kind)
      .filter((place) => isBegun(place) || writing.now().has(place))
      .flatMap((place) => partsAt(kind, place)?.[2] ?? companyId ?? [])
      .join(' '),
  );
  return useMemo(() => (rooms && !isGuest ? rooms.split(' ') : NONE), [rooms, isGuest]);
}
