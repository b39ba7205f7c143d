import { useEffect, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { ChatMessage, RoomId } from '#core/records/chat.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import type { ShownMessage } from '../chatRoom.ts';
import type { Conversation } from '../conversation/conversation.ts';

/** Pixels from the top at which older messages are asked for. */
const NEAR_TOP = 250;
/** Older pages that come without anybody's doing. */
const OWN_PAGES = 3;

interface RoomOnShow {
  readonly conversation: Pick<Conversation, 'isLoading' | 'messages' | 'hasOlder' | 'isLoadingOlder' | 'loadOlder'>;
  readonly room: RoomId;
  readonly messages: readonly ShownMessage[];
  readonly box: HTMLElement | null;
  /** A message to look for, of any room. */
  readonly wanted: ChatMessage['id'] | undefined;
}

/**
 * Loads older messages of a room as its reader comes near the top. By itself it loads a few pages: while the room is too
 * short to scroll, and until it has found the wanted message. After a failure it waits until somebody scrolls or asks.
 */
export function useOlderPages({ conversation, room, messages, box, wanted }: RoomOnShow) {
  const [ownPages, setOwnPages] = useState(0);
  const [state, setState] = useState<'ready' | 'loading' | 'failed'>('ready');
  const hasOlder = conversation.hasOlder(room);
  const isBusy = state === 'loading' || conversation.isLoadingOlder;
  const isSeeking =
    hasOlder &&
    wanted !== undefined &&
    state !== 'failed' &&
    (isBusy || ownPages < OWN_PAGES) &&
    // A page holds messages of all rooms: once it is there, in whichever, all that came after it are as well.
    ![messages, ...conversation.messages.values()].some((list) => list.some(({ id }) => sameId(id, wanted)));

  const load = useSteadyCallback(async () => {
    if (!hasOlder || isBusy) return;
    setState('loading');
    setState((await conversation.loadOlder(room)) ? 'ready' : 'failed');
  });

  const mayLoad = !conversation.isLoading && hasOlder && !isBusy && state !== 'failed' && ownPages < OWN_PAGES;
  useEffect(() => {
    if (!mayLoad || !box || (!isSeeking && box.scrollTop > NEAR_TOP)) return;
    // oxlint-disable-next-line react/set-state-in-effect -- whether the room scrolls is known once it is drawn
    setOwnPages((count) => count + 1);
    void load();
  }, [mayLoad, box, isSeeking, messages, load]);

  return {
    hasOlder,
    isLoading: isBusy,
    isSeeking,
    load,
    onScroll: () => box && box.scrollTop <= NEAR_TOP && void load(),
  };
}
