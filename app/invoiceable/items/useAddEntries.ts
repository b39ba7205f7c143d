import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { inThisPage } from '#core/api/createOnce.ts';
import { explained } from '#core/api/explained.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { dayIn } from '#core/lib/time.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { RecurringItem } from '#core/records/invoice.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { getRecurringItems } from '#core/services/recurringItems.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { addEntriesOnce, type SentEntries } from './addEntriesOnce.ts';
import { askToChargeAgain } from './askToChargeAgain.ts';
import { hiddenText } from './hiddenText.ts';
import type { ItemsModalProps } from './itemsModal.ts';

interface Options extends Pick<ItemsModalProps, 'filter' | 'onAdded' | 'onClose'> {
  readonly ticked: readonly RecurringItem[];
  readonly untick: (ids: readonly RecurringItem['id'][]) => void;
}

/** Adds an entry for each ticked item to what waits for an invoice, and says where to find it. */
export function useAddEntries({ filter, onAdded, onClose, ticked, untick }: Options) {
  const { getItem } = useAppContext();
  const [isBusy, setIsBusy] = useState(false);
  const [unanswered] = useState(() => inThisPage<SentEntries>());
  const isLocked = useRef(false); // at once, while the button is still to be drawn so

  // Whoever gives up after a lost answer finds in the list whether the entries are there.
  const leave = useEffectEvent(() => unanswered.now() && onAdded());
  useEffect(() => () => void leave(), []);

  async function addEntries(): Promise<void> {
    if (isLocked.current) return;
    isLocked.current = true;
    setIsBusy(true);
    await addChosen();
    isLocked.current = false;
    setIsBusy(false);
  }

  async function addChosen(): Promise<void> {
    const chosen = await chooseItems();
    if (!chosen.success) return toastFailure(explained(chosen), FAILED);
    if (!chosen.items) return;
    const items = chosen.items.map(sentOf);
    // Or another try after a lost answer would ask about them again.
    untick(ticked.map(({ id }) => id).filter((id) => !items.some((item) => item.id === id)));
    const answer = await holdWindowFor(addEntriesOnce(items, unanswered));
    if (!answer.success) {
      if (!isUnanswered(answer)) onAdded(); // what was sent before may have arrived
      return toastFailure(explained(answer), FAILED);
    }
    untick(ticked.map(({ id }) => id));
    onAdded();
    onClose();
    const entries = items.map(({ project_id }) => ({ project_id, date: dayIn(0) }));
    toastSuccess(`Added timers successfully.${hiddenText(entries, filter, getItem('projects'))}`);
  }

  /** Another window, or an invoice for a period, may have charged some of them since the page was opened. */
  async function chooseItems(): Promise<ServiceResult<{ readonly items: readonly RecurringItem[] | undefined }>> {
    const isRetry = isEqualObject(unanswered.now()?.items, ticked.map(sentOf));
    if (isRetry) return { success: true, items: ticked };
    const now = await getRecurringItems(new AbortController().signal); // not an older answer
    if (!now.success) return now;
    const newest = ticked.map((item) => now.recurring_items.find(({ id }) => id === item.id) ?? item);
    return { success: true, items: await askToChargeAgain(newest) };
  }
  return { isBusy, addEntries };
}

const FAILED = 'Failed to add timers.';

const sentOf = ({ id, project_id, description }: RecurringItem) => ({ id, project_id, description });
