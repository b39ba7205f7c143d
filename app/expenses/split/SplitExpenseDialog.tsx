/*
 * Divides one expense into several parts, each with its own amount, possible charge and notes. The
 * rows live in a form draft; sumSplit compares them with the whole on each render, and
 * useSplitRows makes the changes to them. Pressing the button runs split, which checks the
 * amounts, asks about a shortfall, sends the parts and only then tells the page and closes.
 * Whatever stops it on the way is returned to the form, and the draft stays for another try.
 */
import { Check, Info, Plus, TriangleAlert } from 'lucide-react';
import { Money } from '#components/presentation/Money.tsx';
import { useMaskedParts } from '#components/presentation/useMaskedParts.ts';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { useSentenceText } from '#components/presentation/useSentenceText.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { findMoneyError } from '#core/lib/money.ts';
import type { Expense } from '#core/records/expense.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { FormAction } from '#ui/dialogs/FormAction.tsx';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { FULL_ON_PHONES } from '#ui/dialogs/fullOnPhones.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { toastSuccess, toastWarning } from '#ui/toasts/toasts.ts';
import { useReloadIfStale } from '../changes/useReloadIfStale.ts';
import { splitExpenseOnce } from './splitExpenseOnce.ts';
import { BLANK_ROW, type SplitRow, sumSplit, toSplits } from './splitRow.ts';
import { HEADS, SplitRowFields } from './SplitRowFields.tsx';
import { useSplitRows } from './useSplitRows.ts';

interface SplitExpenseDialogProps {
  readonly expense: Expense;
  readonly onClose: () => void;
  readonly onSplit: () => void;
}

interface SplitForm {
  readonly rows: readonly SplitRow[];
}

/**
 * Two rows, because fewer than two parts are no split. The same value later serves to tell whether
 * anything was filled in.
 */
const BLANK: SplitForm = { rows: [BLANK_ROW, BLANK_ROW] };
const TITLE = 'Split expense';
const PARTS: readonly FormPart<SplitForm>[] = [
  {
    label: 'Parts',
    fields: ['rows'],
    // Empty fields are dropped so that no stray commas appear: a row with 10 and the note
    // 'Hosting', then one with just 5, reads '10, Hosting, 5'.
    words: ({ rows }) =>
      rows.flatMap(({ expense, invoice_amount, notes }) => [expense, invoice_amount, notes].filter(Boolean)).join(', '),
  },
];
const UNANSWERED = "There was no answer, so it may have been split. Try again: it isn't split twice.";

export function SplitExpenseDialog({ expense, onClose, onSplit }: SplitExpenseDialogProps) {
  const { getItem } = useAppContext();
  const moneyText = useMoneyText();
  const sentenceText = useSentenceText();
  const quoted = useMaskedParts(PARTS, { rows: 'profit' }); // costs and charges: either mode hides them
  const [{ rows }, change, draft] = useFormDraft(TITLE, BLANK, { of: expense.id, parts: quoted, isNew: true });
  // An expense without an amount counts as zero, which also disables the equal split.
  const whole = expense.expense ?? 0;
  const reloadIfStale = useReloadIfStale();
  // The button goes by this count and not by the number of rows; it shows the count and stays
  // disabled below 2.
  const { sum, drift, isFar, count } = sumSplit(rows, whole);
  // All changes to the rows pass through change, and so end up in the draft.
  const parts = useSplitRows(rows, whole, (changed) => change({ rows: changed }));

  // The returned value tells the form how it went: errors by field, the person's own choice to
  // stop, a message, the failed answer, or undefined when all is done.
  async function split() {
    // This comes before the sum is relied on, since an amount that can't be read can't be counted
    // properly.
    const errors = findErrors(rows);
    if (errors) return { errors };
    // Only a shortfall is asked about. Where isFar holds, parts of 60 and 30 for a whole of 100
    // bring up the question, while parts of 150 go through with just the notice in the form, since
    // a markup may be intended. Declining leaves the dialog open without an error.
    if (isFar && sum < whole && !(await isMeant())) return { isOwnChoice: true } as const;
    // The projects are read at the moment of sending, so the parts are made with those loaded by
    // then.
    const { outcome, answer } = await splitExpenseOnce(expense, draft.sent)(toSplits(rows, getItem('projects')));
    // Called before the outcome is looked at, so that failed answers reach it too.
    reloadIfStale(answer);
    // An unknown outcome isn't reported as a failure, because the split may have happened. The
    // draft is kept in either case, so a second try starts from the same rows.
    if (outcome !== 'done') return outcome === 'unknown' ? { message: UNANSWERED } : answer;
    const told = `Split into ${answer.count} children.`;
    // A former answer belongs to an earlier try, so rows edited since then aren't part of it. That
    // calls for a warning where a success message would mislead.
    if (answer.isFormer) toastWarning(`${told} This was done at the first try: what you changed since isn't in it.`);
    else toastSuccess([told, ...(answer.drift_warning ? [sentenceText(answer.drift_warning)] : [])].join(' '));
    // The draft goes only once the split is certain. The page is told before the dialog closes, so
    // the old row is already barred from a second split when it can be reached again.
    draft.forget();
    onSplit();
    onClose();
    return undefined;
  }

  // Names the difference in the title, so the person sees how much would vanish from the costs
  // before agreeing.
  const isMeant = () =>
    confirmed({
      title: `Leave out ${moneyText(drift, 'workerRate')}?`,
      message: 'Only the parts count from now on. What they lack would be missing in all costs.',
      confirmLabel: 'Split anyway',
    });

  // The rows are compared by value, so two rows that were filled and emptied again count as
  // unchanged. Rows have no id of their own, so their position serves as the key. Removing is
  // offered only from three rows on, which keeps the minimum of two. The notice about the drift
  // appears for sums that are too high as well as too low.
  return (
    <FormDialog
      title={TITLE}
      className={`w-[800px] ${FULL_ON_PHONES}`}
      bodyClassName="tlm-scrollbar relative flex-1 scroll-py-8 overflow-auto px-6 py-4 max-md:px-4"
      isChanged={!isEqualObject(rows, BLANK.rows)}
      draft={draft}
      onClose={onClose}
      failureText="Split failed."
      actions={
        <FormAction className="btn-primary" work={split} disabled={count < 2}>
          <Check className="tlm-i tlm-i-14" /> Split into {count}
        </FormAction>
      }
    >
      <div className="mb-4 flex items-center gap-3 rounded-card bg-fill px-3.5 py-2.5">
        <Info className="tlm-i flex-none text-ink-3" />
        <div className="min-w-0 flex-1">
          <strong className="font-semibold">
            <Money amount={whole} kind="workerRate" /> on {expense.report_at}
          </strong>
          <p className="truncate text-12 text-ink-2" title={expense.notes ?? undefined}>
            {expense.notes || '(no description)'}
          </p>
        </div>
        <button type="button" className="tlm-btn btn-secondary btn-sm" disabled={!(whole > 0)} onClick={parts.share}>
          Equal split
        </button>
      </div>
      {HEADS}
      {rows.map((row, at) => (
        <SplitRowFields
          key={at}
          row={row}
          at={at}
          inherited={expense.notes || '(inherits parent)'}
          onChange={(changes) => parts.set(at, changes)}
          onRemove={rows.length > 2 ? () => parts.remove(at) : undefined}
        />
      ))}
      <div className="flex items-center gap-4 pt-1">
        <Money amount={sum} kind="workerRate" className="font-semibold md:min-w-25 md:pr-3 md:text-right" />
        <button type="button" className="tlm-btn btn-ghost" onClick={parts.add}>
          <Plus className="tlm-i tlm-i-14" /> Add row
        </button>
      </div>
      {isFar && (
        <p className="tlm-notice is-warning mt-3">
          <TriangleAlert className="tlm-i" />
          <span>
            Splits sum to <b>{moneyText(sum, 'workerRate')}</b> — drift of <b>{moneyText(drift, 'workerRate')}</b> from
            the parent's <b>{moneyText(whole, 'workerRate')}</b>. That's fine if the markup is intentional (e.g.,
            charging $150 to cover a $100 cost). Server will still accept the split with this warning.
          </span>
        </p>
      )}
    </FormDialog>
  );
}

/** By the names of the fields. What can't be read isn't left out unseen. */
function findErrors(rows: readonly SplitRow[]): FieldErrors | undefined {
  // Each key is a field's name and the row's position, counted from 0: an unreadable amount in the
  // second row is filed under 'expense 1'. Both money fields of each row are checked, so all
  // errors show at once.
  const errors = rows.flatMap((row, at) =>
    (['expense', 'invoice_amount'] as const).flatMap((name) => {
      const error = findMoneyError(row[name]);
      return error ? [[`${name} ${at}`, error]] : [];
    }),
  );
  // Without errors this must be undefined, because even an empty object is truthy and would stop
  // each split.
  return errors.length > 0 ? Object.fromEntries(errors) : undefined;
}
