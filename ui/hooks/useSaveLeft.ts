import { useEffect, useEffectEvent } from 'react';
import { registerSender } from '#core/session/sendUnsentTexts.ts';
import { partsAt, type UnsentKind } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { useReconnect } from './useReconnect.ts';

/**
 * Has `save` try what did not get to the server: at the start, what a closed program has left, as soon as the server can be
 * reached again, and before the person signs out (`isLeaving`). It is told which kinds of `unsentTexts` there are.
 */
export function useSaveLeft(save: (hasAny: (kind: UnsentKind) => boolean, isLeaving: boolean) => Promise<void>): void {
  const saveAll = async (isLeaving: boolean) => {
    await unsentTexts.whenRead();
    await save((kind) => [...unsentTexts.now().keys()].some((place) => partsAt(kind, place)), isLeaving);
  };
  const saveLeft = () => void saveAll(false).catch(() => undefined); // without its code, the next start tries again
  useReconnect(saveLeft);
  const onStart = useEffectEvent(saveLeft);
  const onEnd = useEffectEvent(() => saveAll(true));
  useEffect(() => {
    onStart();
    return registerSender(() => onEnd());
  }, []);
}
