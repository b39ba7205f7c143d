/*
 * Draws the search form, the line that sums it up, and below them either the failure or what was
 * found. It keeps no typed text itself: each field reports its change to the host and is drawn
 * again from `sought`. The search button runs `search` through the submission given in the
 * context, whose errors come back to the fields through a second context. The form element ties
 * this together, as the host reads it for unfinished dates and the hooks here use it to place the
 * focus.
 */
import { Search } from 'lucide-react';
import { type RefObject, useLayoutEffect, useState } from 'react';
import { NumberInput } from '#components/presentation/NumberInput.tsx';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { FormAction } from '#ui/dialogs/FormAction.tsx';
import { FULL_ON_PHONES } from '#ui/dialogs/fullOnPhones.ts';
import { FormDialogContext } from '#ui/dialogs/useFormDialog.ts';
import { type FieldErrors, FieldErrorsContext } from '#ui/forms/fieldErrors.ts';
import { focusFault } from '#ui/forms/focusFault.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import type { useSubmission, Work } from '#ui/forms/useSubmission.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { useBusyFocus } from '#ui/overlay/useBusyFocus.ts';
import { FoundTransactions, type TransactionAnswer } from './FoundTransactions.tsx';
import { SearchSummary } from './SearchSummary.tsx';
import { MOST_DAYS, type SoughtTransaction } from './transactionQuery.ts';

interface FinderDialogProps {
  /**
   * Made by the host, because its search reads the same form; it is attached to the element here.
   */
  readonly form: RefObject<HTMLFormElement | null>;
  readonly submission: ReturnType<typeof useSubmission>;
  /**
   * Every field is text as typed, so half a number can stay in view; it is parsed only when a
   * search starts.
   */
  readonly sought: SoughtTransaction;
  /**
   * Takes just the fields that changed, and the host merges them: `{ days: '7' }` leaves the
   * vendor as it was.
   */
  readonly onChange: (changes: Partial<SoughtTransaction>) => void;
  readonly search: Work;
  /**
   * Undefined before the first search, while one is running and after one has failed.
   */
  readonly answer: TransactionAnswer | undefined;
  readonly onClose: () => void;
}

/**
 * One object for all renders. A new `{}` each time would count as a change of `errors` and run the
 * focus effect again with each key press.
 */
const NO_ERRORS: FieldErrors = {};
const TITLE = 'Find missing QB transaction';
const HELP =
  "Paste a date + amount + vendor from your CC statement. We'll search every QB transaction entity (Purchase, BillPayment, Check, Bill, JournalEntry) in a ±N day window and tell you which one — if any — has it. Zero matches usually means it's sitting in QB's Banking → For Review queue (not visible to the standard API) or the bank feed isn't pulling that account.";

/**
 * The host passes its submission in, so a notice or an error can outlive this dialog; what is left
 * from before has to be told apart from what is new.
 */
export function FinderDialog({ form, submission, sought, onChange, search, answer, onClose }: FinderDialogProps) {
  const { running, run, notice } = submission;
  // What was wrong before it was closed may be mended by now.
  const [former] = useState(submission.errors);
  // Compares objects, not their contents. Errors that were there when the dialog was mounted stay
  // hidden; as soon as the submission holds another object, it is shown, even if it names the same
  // field again. This rests on the submission keeping one object between renders.
  const errors = submission.errors === former ? NO_ERRORS : submission.errors;
  // Compared with undefined in place of a test for truth, so that any value the submission puts
  // there counts as busy.
  const isSearching = running !== undefined;
  useBusyFocus(form, isSearching);
  // A layout effect runs once the fields carry their new errors but before the browser paints, so
  // the focus doesn't visibly jump afterwards. The form is attached by then, which is why
  // `current` can't be null here.
  useLayoutEffect(() => focusFault(form.current!), [form, errors]);

  return (
    <Dialog name={TITLE} className={`w-[720px] max-w-[95vw] ${FULL_ON_PHONES}`} onClose={onClose}>
      <DialogHead title={TITLE} onClose={onClose} />
      <FormDialogContext value={{ running, run }}>
        <FieldErrorsContext value={errors}>
          <form
            ref={form}
            noValidate
            tabIndex={-1}
            className="tlm-scrollbar flex flex-1 scroll-py-8 flex-col gap-3.5 overflow-auto px-6 py-4 text-12 outline-none *:flex-none max-md:px-4"
            onSubmit={(event) => event.preventDefault()}
          >
            <p className="leading-[18px] text-ink-2">{HELP}</p>
            <div className="grid gap-x-4 gap-y-3 *:min-w-0 md:grid-cols-2 [&_.input-label]:mb-1 [&_.input-label]:text-12">
              <FormField name="date" label="Transaction date" value={sought.date}>
                {(control) => (
                  <TextInput
                    {...control}
                    name="date"
                    type="date"
                    size="sm"
                    value={sought.date}
                    onChange={({ target }) => onChange({ date: target.value })}
                  />
                )}
              </FormField>
              <FormField name="days" label="± days window" value={sought.days}>
                {(control) => (
                  <TextInput
                    {...control}
                    type="number"
                    min={0}
                    max={MOST_DAYS}
                    size="sm"
                    className="tlm-num"
                    value={sought.days}
                    onChange={({ target }) => onChange({ days: target.value })}
                  />
                )}
              </FormField>
              <FormField name="amount" label="Amount (exact, $)" value={sought.amount}>
                {(control) => (
                  <NumberInput
                    {...control}
                    size="sm"
                    placeholder="129.00 (optional)"
                    value={sought.amount}
                    onChange={(amount) => onChange({ amount })}
                  />
                )}
              </FormField>
              <FormField name="vendor" label="Vendor (substring)" value={sought.vendor}>
                {(control) => (
                  <TextInput
                    {...control}
                    size="sm"
                    placeholder="pencil (optional)"
                    value={sought.vendor}
                    onChange={({ target }) => onChange({ vendor: target.value })}
                  />
                )}
              </FormField>
            </div>
            <SearchSummary sought={sought} />
            <p>
              <FormAction type="submit" className="btn-primary" work={search} busyLabel="Search QuickBooks">
                <Search className="tlm-i tlm-i-14" />
                Search QuickBooks
              </FormAction>
            </p>
            {notice && <FailureNotice>{notice}</FailureNotice>}
            {answer && <FoundTransactions answer={answer} />}
          </form>
        </FieldErrorsContext>
      </FormDialogContext>
    </Dialog>
  );
}
