import { useEffect, useEffectEvent, useRef } from 'react';
import { parseRecord } from '#core/lib/parseRecord.ts';
import type { Cadence } from '#core/records/lead.ts';
import { claimedTexts, claimText } from '#core/session/textLocks.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import type { SentSteps, StepRow } from './mergeSteps.ts';

/** All that is needed to go on with the steps later. */
export interface KeptSteps {
  readonly steps: readonly StepRow[];
  readonly base: readonly StepRow[];
  readonly sent?: SentSteps | undefined;
}

const placeFor = (id: Cadence['id']) => placeOf('sequenceSteps', id);

/** The first sequence whose steps were left unsaved when the page, the program or the session ended. */
export async function findKeptSteps(ids: readonly Cadence['id'][]): Promise<Cadence['id'] | undefined> {
  await unsentTexts.whenRead();
  const claimed = await claimedTexts();
  return ids.find((id) => unsentTexts.now().has(placeFor(id)) && !claimed.has(placeFor(id)));
}

export const forgetSteps = (id: Cadence['id']) => unsentTexts.remove(placeFor(id));

/** Keeps unsaved steps on this machine; `undefined` once nothing is left to save. `onFound` gets what was left earlier. */
export function useKeptSteps(id: Cadence['id'], unsaved: KeptSteps | undefined, onFound: (left: KeptSteps) => void) {
  const isOurs = useRef(false); // another window may have the same sequence open
  const restore = useEffectEvent(onFound);
  useEffect(() => {
    let isOpen = true;
    const claim = claimText(placeFor(id));
    const begin = async () => {
      await unsentTexts.whenRead();
      const isFree = await claim.isOurs;
      if (!isOpen || !isFree) return;
      isOurs.current = true;
      const left = parseRecord<KeptSteps>(String(unsentTexts.now().get(placeFor(id))?.data?.['edited']));
      if (left?.steps && left.base) restore({ ...left, steps: left.steps, base: left.base });
    };
    void begin();
    return () => {
      isOpen = false;
      isOurs.current = false;
      claim.release();
    };
  }, [id]);

  useEffect(() => {
    if (!isOurs.current) return;
    if (!unsaved) return forgetSteps(id);
    const { steps, base, sent } = unsaved;
    const before = new Set(base.flatMap(textsIn));
    const text = steps.flatMap(textsIn).filter((one) => one && !before.has(one));
    unsentTexts.keep(placeFor(id), { text: text.join('\n'), data: { edited: JSON.stringify({ steps, base, sent }) } });
  }, [id, unsaved]);
}

const textsIn = ({ label, subject, body, voicemail_body }: StepRow) => [label, subject, body, voicemail_body];
