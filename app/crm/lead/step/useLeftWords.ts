import { useEffect, useEffectEvent } from 'react';
import { newestLead } from '#core/crm/newestLead.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { DueStep, Lead } from '#core/records/lead.ts';
import { type DueSteps, listDueSteps } from '#core/services/sequences.ts';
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
export function useLeftWords(lead: Lead | undefined, due: DueSteps | undefined, log: ActivityWords): void {
  const id = lead?.id;
  const isIn = (steps: readonly Pick<DueStep, 'lead_id' | 'step_id'>[] | undefined, step: string) =>
    steps?.some(({ lead_id, step_id }) => sameId(lead_id, id) && String(step_id) === step) === true;
  const moveLeft = useEffectEvent(async () => {
    await unsentTexts.whenRead();
    for (const [place, kept] of unsentTexts.now()) {
      const [noted, words = ''] = partsAt('leadWords', place) ?? [];
      const [written, step = /^step (\d+)$/.exec(words)?.[1]] = partsAt('leadMessage', place) ?? [];
      if ((noted ?? written) !== String(id) || !step) continue;
      const isDue = isIn(due?.due, step) && !isOfFormerRun(kept, lead!);
      if (noted && !isDue) await inOwnTurn(place, () => move(place));
      // One that was left out may come back, and so does the lead whose stop is being undone.
      if (written && !isDue && !isIn(due?.dropped, step)) await inOwnTurn(`lead ${id}`, () => drop(place, step));
    }
  });
  useEffect(() => void (due && id !== undefined && moveLeft()), [due, id]);

  /** Unless its step is still to come, or was only stopped. */
  async function drop(place: string, step: string) {
    const newest = await newestLead(id!);
    const now = await listDueSteps(new AbortController().signal); // `due` may be from before they were back
    const kept = unsentTexts.now().get(place);
    if (!newest.success || !now.success || !kept) return newest;
    const isOver = isOfThisRun(kept, newest.lead) && !isIn(now.due, step) && !isIn(now.dropped, step);
    if (!isOver && !isOfFormerRun(kept, newest.lead)) return newest;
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
