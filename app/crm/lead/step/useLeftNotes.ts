import { useEffect, useEffectEvent } from 'react';
import { newestLead } from '#core/crm/newestLead.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { DueStep, Lead } from '#core/records/lead.ts';
import type { DueSteps } from '#core/services/sequences.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { partsAt } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { copyWithToast } from '#ui/toasts/copyWithToast.ts';
import { toastNotification, toastWithStep } from '#ui/toasts/toasts.ts';
import type { ActivityWords } from '../activity/useActivityWords.ts';
import { isOfFormerRun, isOfThisRun } from './sequenceRun.ts';

/**
 * A step that isn't due any more takes its fields along, also when a colleague has done it. What was noted there and is in no
 * history goes on in the log. A message can be copied once more: in the lead's next run it would go out in place of the script.
 */
export function useLeftNotes(lead: Lead | undefined, due: DueSteps | undefined, log: ActivityWords): void {
  const id = lead?.id;
  const moveLeft = useEffectEvent(async () => {
    await unsentTexts.whenRead();
    for (const [place, kept] of unsentTexts.now()) {
      const [noted, words = ''] = partsAt('leadWords', place) ?? [];
      const [written, step = /^step (\d+)$/.exec(words)?.[1]] = partsAt('leadMessage', place) ?? [];
      if ((noted ?? written) !== String(id) || !step) continue;
      const isIn = (steps: readonly Pick<DueStep, 'lead_id' | 'step_id'>[] | undefined) =>
        steps?.some(({ lead_id, step_id }) => sameId(lead_id, id) && String(step_id) === step) === true;
      const isDue = isIn(due?.due) && !isOfFormerRun(kept, lead!);
      if (noted && !isDue) await inOwnTurn(place, () => move(place));
      // One that was left out may come back.
      if (written && !isDue && !isIn(due?.dropped)) await inOwnTurn(place, () => drop(place));
    }
  });
  useEffect(() => void (due && id !== undefined && moveLeft()), [due, id]);

  /** Unless its step is still to come, or was only stopped. */
  async function drop(place: string) {
    const newest = await newestLead(id!);
    const kept = unsentTexts.now().get(place);
    if (!newest.success || !kept) return newest;
    if (!isOfThisRun(kept, newest.lead) && !isOfFormerRun(kept, newest.lead)) return newest;
    unsentTexts.remove(place);
    const copy = () => copyWithToast(kept.text, 'Message copied');
    toastWithStep('You had written a message for a step that is over.', 'Copy it', copy, { duration: false });
    return newest;
  }

  async function move(place: string) {
    const { text, sent } = unsentTexts.now().get(place) ?? {}; // another window may have moved it
    if (!text) return {};
    const newest = sent === undefined ? undefined : await newestLead(id!);
    if (newest && !newest.success) return newest; // the next list of what is due brings another try
    const isLogged = sent?.endsWith(text.trim()) && newest?.activities.some(({ body }) => body?.trim() === sent);
    if (unsentTexts.now().get(place)?.text !== text) return {};
    unsentTexts.remove(place);
    if (isLogged) return {};
    log.add(text);
    toastNotification('That step is no longer due.', 'Your note stands under “Log what happened”.');
    return {};
  }
}
