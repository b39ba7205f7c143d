import { useLayoutEffect, useRef, useState } from 'react';
import { becomesSent, useInvoiceGuard } from '#components/billing/useInvoiceGuard.ts';
import { Money } from '#components/presentation/Money.tsx';
import { NumberInput } from '#components/presentation/NumberInput.tsx';
import { TextWithAmounts } from '#components/presentation/TextWithAmounts.tsx';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { useSentenceText } from '#components/presentation/useSentenceText.ts';
import { explained } from '#core/api/explained.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { listed } from '#core/lib/listed.ts';
import type { CandidateInvoice, Expense } from '#core/records/expense.ts';
import { getCandidateInvoices } from '#core/services/expenses.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { FieldErrorsContext } from '#ui/forms/fieldErrors.ts';
import { focusFault } from '#ui/forms/focusFault.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useSubmission } from '#ui/forms/useSubmission.ts';
import { useDraft } from '#ui/hooks/useDraft.ts';
import { hasScreenKeyboard } from '#ui/keyboard/hasScreenKeyboard.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { moveFocus } from '#ui/overlay/moveFocus.ts';
import { useIsOpen } from '#ui/overlay/useIsOpen.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { useReloadIfStale } from '../changes/useReloadIfStale.ts';
import { billExpenseOnce } from './billExpenseOnce.ts';
import { readPortion } from './readPortion.ts';

interface AddToInvoicePickerProps {
  readonly expense: Expense;
  readonly onBilled: (expense: Expense) => void;
  readonly close: () => void;
}

const FAILED = "Couldn't attach to invoice.";
const UNANSWERED =
  'There was no answer, so it may have been billed. Try again: what is billed already isn’t billed twice.';
const NONE = 'No open invoices for this client. Create one first, then come back.';
const FIELD =
  'px-1 pt-1 pb-2 [&_.input-label]:mb-1 [&_.input-label]:text-11 [&_.input-label]:text-ink-3 [&_.tlm-hint]:text-11';
/** The height of a line and two invoices, or the panel would jump away from under the pointer once these are there. */
const LINE_AND_INVOICES = 'min-h-44';

/** Bills an expense, or a part of it, on one of the open invoices that can take it. */
export function AddToInvoicePicker({ expense, onBilled, close }: AddToInvoicePickerProps) {
  const panel = useRef<HTMLDivElement>(null);
  const [typed, setTyped] = useState('');
  const line = useDraft(placeOf('expenseLine', expense.id));
  const moneyText = useMoneyText();
  const sentenceText = useSentenceText();
  const isOpen = useIsOpen();
  const { running, run, errors, notice } = useSubmission(panel, FAILED);
  const askForInvoice = useInvoiceGuard(isOpen);
  const reloadIfStale = useReloadIfStale();
  const candidates = useRequest(String(expense.id), async (signal) => {
    const answer = await getCandidateInvoices(expense.id, signal);
    if (!signal.aborted) reloadIfStale(answer);
    return answer;
  });

  const written = candidates.data?.description;
  const description = written && (line.draft?.trim() || written);

  useLayoutEffect(() => focusFault(panel.current!), [errors]);

  const { remaining_amount: left } = expense;
  const hasPayer = Boolean(expense.client_id || expense.project_id);
  const whole = left || expense.expense;
  const wholeText = moneyText(whole ?? 0, left ? 'profit' : 'workerRate');

  async function bill(invoice: CandidateInvoice) {
    const portion = readPortion(typed, left, (amount) => moneyText(amount, 'profit'));
    if (portion.error !== undefined) return { errors: { amount: portion.error } };
    const { amount } = portion;
    const terms = description ? { description } : {};
    const answered = await getCandidateInvoices(expense.id, new AbortController().signal, {
      invoice: invoice.id,
      ...(amount !== null && { amount }),
      ...terms,
    });
    if (!answered.success && isUnanswered(answered)) return explained(answered);
    // A refusal comes with the billing itself, which first looks for what an earlier try has billed.
    const { lines = [], recurring_item: repeated } = answered.success ? answered : {};
    const asked = await askForInvoice(invoice.invoice_id, (now) => ({
      title: `Bill ${amount === null ? wholeText : moneyText(amount, 'clientRate')}${now.client ? ` to ${now.client.name}` : ''}?`,
      message: [
        `It goes on invoice #${now.invoice_id}, which ${now.status === 'paid' ? becomesSent(now) : STATUS[now.status]}.`,
        lines.length > 0 && `The client will read ${listed(lines.map((text) => `“${text}”`))}.`,
        repeated && `The recurring item “${repeated}” charges for this expense already.`,
      ]
        .filter(Boolean)
        .join(' '),
      confirmLabel: 'Add to invoice',
      danger: false,
    }));
    if (asked.refusal) return asked.refusal;

    const { outcome, answer } = await billExpenseOnce({ expense, invoice, amount, ...terms, ...asked.terms });
    reloadIfStale(answer);
    if (outcome === 'done') {
      toastSuccess(`Added ${moneyText(answer.added, 'clientRate')} to invoice #${answer.invoice.invoice_id}.`);
      line.end();
      close();
      onBilled(answer.expense);
      void asked.tellTotal();
      return undefined;
    }
    const refusal = outcome === 'unknown' ? { message: UNANSWERED } : answer;
    if (!isOpen()) toastError(sentenceText(refusal.message || FAILED));
    return refusal;
  }

  return (
    <FieldErrorsContext value={errors}>
      <div ref={panel}>
        <FormField
          name="amount"
          label={`AMOUNT (leave empty for full ${wholeText}${left ? ' remaining' : ''})`}
          value={typed}
          hint="Set a smaller number to bill a portion. Each attach increments the expense's amortized total."
          className={FIELD}
        >
          {(control) => (
            <NumberInput
              {...control}
              size="sm"
              isFocused={!hasScreenKeyboard()}
              placeholder={`e.g. ${wholeText.replace('$', '')}`}
              value={typed}
              readOnly={running !== undefined}
              onChange={setTyped}
            />
          )}
        </FormField>
        {notice && (
          <FailureNotice className="mx-1 mb-2">
            <TextWithAmounts text={notice} />
          </FailureNotice>
        )}
        <Loaded
          request={candidates}
          skeleton={
            <span className={`grid place-items-center p-2 ${hasPayer ? LINE_AND_INVOICES : ''}`}>
              <Spinner />
            </span>
          }
          failureText={`Couldn't fetch invoices. ${candidates.failure ?? ''}`}
          className="mx-1"
        >
          {({ invoices = [], diagnostic }) =>
            diagnostic || invoices.length === 0 ? (
              <p className="px-1 pb-1 text-12 text-ink-2">
                <TextWithAmounts text={diagnostic || NONE} />
              </p>
            ) : (
              <>
                {written && (
                  <FormField
                    name="description"
                    label="LINE ON THE INVOICE"
                    value={line.draft ?? written}
                    hint="Its client reads this. Your note stays as it is."
                    className={FIELD}
                  >
                    {(control) => (
                      <TextInput
                        {...control}
                        size="sm"
                        value={line.draft ?? written}
                        readOnly={running !== undefined}
                        onChange={({ target }) => (target.value === written ? line.end() : line.type(target.value))}
                      />
                    )}
                  </FormField>
                )}
                <div role="presentation" onKeyDown={(event) => moveFocus(event, 1)}>
                  {invoices.map((invoice) => (
                    <button
                      key={invoice.id}
                      type="button"
                      className="tlm-menu-item"
                      aria-busy={running === String(invoice.id)}
                      onClick={() => void run(String(invoice.id), () => bill(invoice))}
                    >
                      <span className="flex-1 text-12 font-medium">
                        #{invoice.invoice_id}
                        <small className="block font-normal text-ink-3">{invoice.status}</small>
                      </span>
                      {running === String(invoice.id) && <Spinner size="sm" />}
                      <span className="text-right text-12 font-medium">
                        {invoice.date}
                        <small className="block font-normal text-ink-3">
                          <Money amount={invoice.total} kind="clientRate" />
                        </small>
                      </span>
                    </button>
                  ))}
                </div>
              </>
            )
          }
        </Loaded>
      </div>
    </FieldErrorsContext>
  );
}

const STATUS: Readonly<Record<Exclude<CandidateInvoice['status'], 'paid'>, string>> = {
  open: 'is open',
  sent: 'was sent already',
  voided: 'is voided',
};
