/*
 * Holds the state of the one table row in which a payment is corrected. What was typed is compared
 * with the stored payment, and only the differences are checked and sent through `changePayment`;
 * those that got no answer are kept in `tries` for the next save to reckon with. Opening,
 * cancelling and finishing all go through `show`, which clears the draft, errors and tries and
 * moves the focus. Opening and cancelling pass the guard for unsaved changes first and do nothing
 * during a save.
 */
import { type FormEvent, useEffect, useEffectEvent, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useMaskedParts } from '#components/presentation/useMaskedParts.ts';
import { explained } from '#core/api/explained.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';
import { changesIn, changesToSave } from '#ui/forms/formChanges.ts';
import { unfinishedDays } from '#ui/forms/unfinishedDays.ts';
import { findLeftForm, useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { changePayment } from './changePayment.ts';
import {
  EDIT_PARTS,
  findEditErrors,
  type PaymentEdit,
  shownEdit,
  tidyEdit,
  toEdit,
  withSameStatus,
} from './editedPayment.ts';
import type { TakePayment } from './useTakePayment.ts';

/** Under which typed words are kept. */
const FORM = 'Edit Payment';
const KINDS = { amount: 'workerRate', left_amount: 'workerRate', fee: 'workerRate' } as const;
/**
 * One shared object, so that setting it again changes no state and doesn't rerun the effect on
 * `errors`.
 */
const NO_ERRORS: FieldErrors = {};

/** Elements that get the focus as the editor opens and closes. */
export const FIRST_FIELD = 'edited-payment';
export const editButtonOf = (id: TimesheetPayment['id']) => `edit-payment-${id}`;

/** The payment that is corrected in its row, one at a time, with what was typed. */
export function usePaymentEditor(payments: readonly TimesheetPayment[], take: TakePayment) {
  const [editedId, setEditedId] = useState<TimesheetPayment['id']>();
  const [isSaving, setIsSaving] = useState(false);
  const [errors, setErrors] = useState(NO_ERRORS);
  /** Sent without an answer: the server may have them. */
  const [tries, setTries] = useState<readonly Partial<PaymentEdit>[]>([]);
  const payment = payments.find(({ id }) => id === editedId);

  // What was typed before the page ended is in view again as soon as its payment is.
  const lookedAt = useRef(new Set<TimesheetPayment['id']>());
  const openDraft = useEffectEvent(async () => {
    const unseen = payments.map(({ id }) => id).filter((id) => !lookedAt.current.has(id));
    // Marked before the await, so that a run started by the next change of the list doesn't search
    // for the same payments again.
    for (const id of unseen) lookedAt.current.add(id);
    const left = unseen.length > 0 ? await findLeftForm(FORM, unseen) : undefined;
    // A row that was opened while the search ran keeps its place.
    setEditedId((now) => now ?? left);
  });
  useEffect(() => void openDraft(), [payments]);

  /** The payment as the form knows it. */
  const [known, setKnown] = useState(payment);
  const stored = useMemo(() => known && toEdit(known), [known]);
  const [form, change, draft, follow] = useFormDraft<PaymentEdit>(FORM, stored, {
    of: editedId ?? '',
    parts: useMaskedParts(EDIT_PARTS, KINDS),
  });
  // Done while rendering, so that the form follows before an outdated state is drawn. A newer
  // state of the same payment is merged through `follow`, together with the unanswered tries; a
  // different payment just replaces `known`. Setting `known` makes the two equal, which ends the
  // repetition.
  if (payment !== known) {
    if (payment && payment.id === known?.id) follow(toEdit(payment), tries);
    setKnown(payment);
  }
  const changes = stored && form ? changesIn(EDIT_PARTS, stored, form) : [];
  const typed: Partial<PaymentEdit> = Object.assign({}, ...changes.map((change) => change.typed));
  const wrong = findEditErrors(typed);
  const isWrong = Object.values(wrong).some(Boolean);

  const nextFocus = useRef<string>(undefined);
  useLayoutEffect(() => {
    // The field or button to focus appears only once the row is drawn anew, so `show` can merely
    // note its id. A draft reopened by `openDraft` notes none and leaves the focus alone.
    if (nextFocus.current) document.getElementById(nextFocus.current)?.focus({ preventScroll: true });
    nextFocus.current = undefined;
  }, [editedId]);

  const sentForm = useRef<HTMLFormElement>(null);
  useLayoutEffect(() => {
    const fields = [...(sentForm.current?.elements ?? [])] as HTMLElement[];
    // Waits for the new errors to be drawn, as the fields are found by their aria-invalid mark.
    // Before the first save there is no form here and nothing happens.
    fields.find((field) => field.ariaInvalid === 'true')?.focus();
  }, [errors]);

  const show = (id: TimesheetPayment['id'] | undefined) => {
    draft.beginAnew();
    setErrors(NO_ERRORS);
    setTries([]);
    // `editedId` is still the row being left, whose Edit button gets the focus. Closing therefore
    // requires that a row is open.
    nextFocus.current = id === undefined ? editButtonOf(editedId!) : FIRST_FIELD;
    setEditedId(id);
  };
  const hasWords = changes.length > 0 || draft.outdated.length > 0;
  const guard = useUnsavedChangesGuard(hasWords, undefined, isSaving, () => show(undefined));

  const save = async (event: FormEvent<HTMLFormElement>) => {
    event.preventDefault();
    if (isSaving || !payment || !stored) return;
    sentForm.current = event.currentTarget;
    // The fields stand in several cells, so the whole row is searched.
    const unfinished = unfinishedDays(event.currentTarget.closest('tr')!);
    setErrors({ ...wrong, ...unfinished });
    if (isWrong || Object.keys(unfinished).length > 0) return;
    const tidy = tidyEdit(typed);
    const sent = changesToSave(EDIT_PARTS, stored, { ...stored, ...tidy }, tries);
    // With nothing to send the editor just closes, unless the payment has no type: then it goes on
    // to `changePayment` even with an empty list.
    if (sent.length === 0 && payment.type) return show(undefined);

    // Calls the draft's own `change`, so the row shows the tidied values that are sent.
    change(tidy);
    setIsSaving(true);
    let isDeleted = false;
    const answer = await changePayment(payment.id, sent, tries, (now) => {
      // Remembered because a payment found deleted closes the editor even though the answer is a
      // failure.
      isDeleted = now === undefined;
      take(payment.id, now);
    });
    setIsSaving(false);
    if (answer.success) toastSuccess('Update payment successfully.');
    else {
      setErrors(answer.errors ?? NO_ERRORS);
      if (isUnanswered(answer)) setTries([...tries, Object.assign({}, ...sent.map((change) => change.typed))]);
      toastFailure(explained(answer), 'Failed to update payment.');
    }
    if (answer.success || isDeleted) show(undefined);
  };

  return {
    editedId: payment?.id,
    form: known && !isWrong ? shownEdit(known, typed) : form,
    /** What is on its way stays as it was sent. */
    change: (next: Partial<PaymentEdit>) => !isSaving && known && change(withSameStatus(known, next)),
    draft,
    isSaving,
    errors,
    save,
    open: (id: TimesheetPayment['id']) => !isSaving && guard(() => show(id)),
    cancel: () => !isSaving && guard(() => show(undefined)),
  };
}
