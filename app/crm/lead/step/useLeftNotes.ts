import { useEffect, useEffectEvent } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Lead } from '#core/records/lead.ts';
import { getLead } from '#core/services/leads.ts';
import type { DueSteps } from '#core/services/sequences.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { partsAt } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { toastNotification } from '#ui/toasts/toasts.ts';
import type { ActivityWords } from '../activity/useActivityWords.ts';

/**
 * A step that isn't due any more takes its field along, also when a colleague has done it. What was noted there and is in no
 * history goes on in the log.
 */
export function useLeftNotes(id: Lead['id'], due: DueSteps | undefined, log: ActivityWords): void {
  const moveLeft = useEffectEvent(async () => {
    await unsentTexts.whenRead();
    for (const place of unsentTexts.now().keys()) {
      const [lead, words = ''] = partsAt('leadWords', place) ?? [];
      const step = /^step (\d+)$/.exec(words)?.[1];
      const isDue = due?.due.some(({ lead_id, step_id }) => sameId(lead_id, id) && String(step_id) === step);
      if (lead === String(id) && step && !isDue) await inOwnTurn(place, () => move(place));
    }
  });
  useEffect(() => void (due && moveLeft()), [due]);

  async function move(place: string) {
    const { text, sent } = unsentTexts.now().get(place) ?? {}; // another window may have moved it
    if (!text) return {};
    const newest = sent === undefined ? undefined : await getLead(id, new AbortController().signal);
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
