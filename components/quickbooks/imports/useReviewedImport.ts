import { useState } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import { inShownCompany } from '#core/session/inShownCompany.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { useIsOpen } from '#ui/overlay/useIsOpen.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { describeFailure } from './describeFailure.ts';
import type { ImportDialogProps } from './importDialogProps.ts';
import type { ImportNoun } from './importNoun.ts';
import { type Outcome, type Send, sendBatches } from './sendBatches.ts';

interface Options<Row> extends Omit<ImportDialogProps, 'isOpen'> {
  readonly noun: ImportNoun;
  readonly send: Send<Row>;
  /** Rows that one request takes; all of them unless told. */
  readonly batchSize?: number;
  readonly onTaken?: (batch: readonly Row[]) => void;
  /** What to say once all is imported. */
  readonly describe: (outcome: Outcome) => string;
  /** Loads anew what waits in QuickBooks. */
  readonly lookAgain: () => void;
}

/**
 * Imports what was looked over, also when the dialog is closed meanwhile. Unlike a file, QuickBooks can say what is left:
 * after a lost answer that is looked up, in place of the question whether to import everything again.
 */
export function useReviewedImport<Row>(options: Options<Row>) {
  const { noun, send, batchSize = Infinity, onTaken, describe, lookAgain, onClose, onImported } = options;
  const { getItem } = useAppContext();
  const isOpen = useIsOpen();
  const [isImporting, setIsImporting] = useState(false);

  async function importRows(rows: readonly Row[]): Promise<Refusal | void> {
    setIsImporting(true);
    const shown = getItem('userData');
    /** Long imports go on while people do something else: the rest must not get into the books of another company. */
    const sendHere: Send<Row> = (batch) => inShownCompany(shown, () => send(batch));
    const outcome = await holdWindowFor(sendBatches(rows, batchSize, sendHere, onTaken));
    setIsImporting(false);
    const { failure, created } = outcome;
    if (!failure) {
      toastSuccess(describe(outcome));
      onImported?.(created);
      if (isOpen()) onClose();
      return;
    }
    const isUnclear = isUnanswered(failure);
    if (created > 0 || isUnclear) onImported?.(created);
    if (isUnclear) lookAgain();
    const { status, signedOut, authExpired } = failure; // its texts by field would hide how far it came
    const place = { noun, isInBatches: batchSize < Infinity, isInDialog: isOpen() };
    const refusal = { status, signedOut, authExpired, message: describeFailure(outcome, place) };
    if (!place.isInDialog) toastFailure(refusal, refusal.message);
    return refusal;
  }

  return { isImporting, importRows };
}
