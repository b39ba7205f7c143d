import { askToDiscard } from '#ui/dialogs/askToDiscard.ts';
import { hasCorrections, type Review } from './reviewRows.ts';

/** Asks before what somebody has corrected is dropped for another file. */
export function mayDiscard(review: Review | undefined): boolean | Promise<boolean> {
  if (!hasCorrections(review)) return true;
  return new Promise((resolve) => {
    askToDiscard(
      { onConfirm: () => resolve(true), onCancel: () => resolve(false) },
      { title: 'Take another file?', message: 'What you corrected in the review will be lost.' },
    );
  });
}
