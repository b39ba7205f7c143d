import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import type { StandupAudience } from '#core/records/weekReview.ts';
import { draftStandup } from '#core/services/weekReview.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { type UnsentText, unsentTexts } from '#core/session/unsentTexts.ts';

const PLACE = placeOf('standup');
const FAILED = "Couldn't draft your standup right now — try again.";

const read = () => unsentTexts.now().get(PLACE);
const isOwnText = (kept: UnsentText | undefined) => Boolean(kept?.text.trim()) && kept?.text !== kept?.from;

export type Standup = ReturnType<typeof useStandupDraft>;

/**
 * A standup as the server drafts it and the person goes on writing. It stays on this machine, whatever becomes of the page.
 * A new draft never takes the place of what somebody wrote: it waits as `next` until they say so.
 */
export function useStandupDraft() {
  const kept = useSyncExternalStore(unsentTexts.subscribe, read);
  const [next, setNext] = useState<string>();
  const [error, setError] = useState<string>();
  const underWay = useRef<AbortController>(undefined);
  const [isDrafting, setIsDrafting] = useState(false);
  useEffect(() => () => underWay.current?.abort(), []);

  const take = (draft: string) => {
    unsentTexts.keep(PLACE, { text: draft, from: draft });
    setNext(undefined);
  };

  return {
    text: kept?.text,
    /** The person has written in it. */
    isOwn: isOwnText(kept),
    next,
    error,
    isDrafting,
    take,
    dropNext: () => setNext(undefined),
    type: (text: string) => unsentTexts.keep(PLACE, { text }),
    remove: () => unsentTexts.remove(PLACE),
    async draft(audience: StandupAudience) {
      const { signal } = (underWay.current = new AbortController());
      setError(undefined);
      setNext(undefined);
      setIsDrafting(true);
      const answer = await draftStandup(audience, signal);
      if (signal.aborted) return;
      setIsDrafting(false);
      if (!answer.success || !answer.standup) {
        setError(answer.message || FAILED);
        return;
      }
      if (isOwnText(read())) setNext(answer.standup);
      else take(answer.standup);
    },
  };
}
