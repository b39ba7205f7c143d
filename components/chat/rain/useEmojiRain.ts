import { useCallback, useEffect, useState } from 'react';
import { present } from '#core/lib/clock.ts';
import { useMediaQuery } from '#ui/hooks/useMediaQuery.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { newEmojis, watchNothing } from './newEmojis.ts';
import { rememberRain } from './rainMemory.ts';

const NONE: readonly never[] = [];

/**
 * Which emojis fall over a chat: at once those that the person sends or reacts with, and those of others when they have
 * not yet fallen for the person in this room. `place` is the room's `rainPlace`.
 */
export function useEmojiRain(place: string, messages: readonly ShownMessage[], viewerId: number) {
  const isCalm = useMediaQuery('(prefers-reduced-motion: reduce)');
  const [falling, setFalling] = useState<readonly string[]>(NONE);
  const [watched] = useState(watchNothing);

  const fall = useCallback((emojis: readonly string[]) => emojis.length > 0 && !isCalm && setFalling(emojis), [isCalm]);
  useEffect(() => {
    const { arrived, old } = newEmojis(watched, { place, messages, viewerId, now: present() });
    rememberRain(place, old);
    // oxlint-disable-next-line react/set-state-in-effect -- what has fallen before stands in the browser's storage
    fall(rememberRain(place, arrived));
  }, [watched, place, messages, viewerId, fall]);

  const rain = useSteadyCallback((emojis: readonly string[]) => {
    rememberRain(place, emojis);
    fall(emojis);
  });
  return { falling, rain, endRain: useCallback(() => setFalling(NONE), []) };
}
