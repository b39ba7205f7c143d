import { useEffect, useState } from 'react';
import type { RoomId } from '#core/records/chat.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import type { ShownMessage } from '../chatRoom.ts';
import type { Conversation } from '../conversation/conversation.ts';

/** Pixels from the top at which older messages are asked for. */
const NEAR_TOP = 250;
/** Older pages that come without anybody's doing. */
const OWN_PAGES = 3;

interface RoomOnShow {
  readonly conversation: Pick<Conversation, 'isLoading' | 'hasOlder' | 'isLoadingOlder' | 'loadOlder'>;
  readonly room: RoomId;
  readonly messages: readonly ShownMessage[];
  readonly box: HTMLElement | null;
  /** The first message that is new to the reader has not come yet. */
  readonly isIncomplete: boolean;
}

/**
 * Loads older messages of a room as its reader comes near the top. By itself it loads a few pages: while the room is too
 * short to scroll, and until it has found what is new there. After a failure it waits until somebody scrolls or asks.
 */
export function useOlderPages({ conversation, room, messages, box, isIncomplete }: RoomOnShow) {
  const [ownPages, setOwnPages] = useState(0);
  const [state, setState] = useState<'ready' | 'loading' | 'failed'>('ready');
  const hasOlder = conversation.hasOlder(room);
  const isBusy = state === 'loading' || conversation.isLoadingOlder;
  const isSeeking = hasOlder && isIncomplete && state !== 'failed' && (isBusy || ownPages < OWN_PAGES);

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
