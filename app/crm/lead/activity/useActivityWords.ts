import { useMemo, useState, useSyncExternalStore } from 'react';
import { parseRecord } from '#core/lib/parseRecord.ts';
import type { Lead, LeadOutcome } from '#core/records/lead.ts';
import type { NewLeadActivity } from '#core/services/leads.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { outcomesOf } from './logTypes.ts';

/** What is said of something that happened besides the words. */
export interface ActivityChoices {
  readonly type: NewLeadActivity['type'];
  readonly outcome: LeadOutcome | '';
  /** "YYYY-MM-DD"; empty for now. */
  readonly day: string;
  readonly hasReplied: boolean;
}

const NONE: ActivityChoices = { type: 'call', outcome: '', day: '', hasReplied: false };

export type ActivityWords = ReturnType<typeof useActivityWords>;

/**
 * Where the words for a lead's history are typed: what happened, or what they said. The choices are kept with them, and go
 * with them. Who uses this is not drawn again when somebody types.
 */
export function useActivityWords(lead: Lead['id'], form: 'log' | 'reply') {
  const place = placeOf('leadWords', lead, form);
  const kept = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().get(place)?.data?.choices);
  const [untyped, setUntyped] = useState(NONE);
  return useMemo(() => {
    const choices = typeof kept === 'string' ? { ...NONE, ...parseRecord<ActivityChoices>(kept) } : untyped;
    return {
      place,
      choices,
      choose(changes: Partial<ActivityChoices>) {
        const { outcome, ...chosen } = { ...choices, ...changes };
        const canBe = outcomesOf(chosen.type).some((known) => known.outcome === outcome);
        const next = { ...chosen, outcome: canBe ? outcome : '' } as const;
        setUntyped(next);
        if (unsentTexts.now().has(place)) unsentTexts.keep(place, { data: toData(next) });
      },
      type(text: string) {
        if (text) return unsentTexts.keep(place, { text, data: toData(choices) });
        setUntyped(choices);
        unsentTexts.remove(place);
      },
      /** Takes in what was typed elsewhere. */
      add(text: string) {
        const typed = unsentTexts.now().get(place)?.text;
        const asNote = { text, data: toData({ ...NONE, type: 'note' }) };
        unsentTexts.keep(place, typed ? { text: `${typed}. ${text}` } : asNote);
      },
      /** Forgets all, or only what the server has: what was typed since then stays. */
      end(logged?: string) {
        setUntyped(NONE);
        unsentTexts.remove(place, logged);
      },
    };
  }, [place, kept, untyped]);
}

const toData = (choices: ActivityChoices) => ({ choices: JSON.stringify(choices) });
