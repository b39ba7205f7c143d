/*
 * Holds what was typed, the last answer and the state of the submission, and hands them to the
 * dialog that draws them. They live here, outside the dialog, so that closing it loses none of
 * them. A search checks the fields, builds the query, drops the old answer and then asks the
 * server; what it returns is a refusal, and returning nothing means success.
 */
import { useRef, useState } from 'react';
import { diagnoseQuickBooksTransaction } from '#core/services/quickBooks.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { unfinishedDays } from '#ui/forms/unfinishedDays.ts';
import { useSubmission } from '#ui/forms/useSubmission.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { FinderDialog } from './FinderDialog.tsx';
import type { TransactionAnswer } from './FoundTransactions.tsx';
import { findQueryErrors, NOTHING_SOUGHT, toTransactionQuery } from './transactionQuery.ts';

interface FindMissingTransactionModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
}

/** Finds out why a charge on a statement is not among the expenses. What was typed stays while its host is there. */
export function FindMissingTransactionModal({ isOpen, onClose }: FindMissingTransactionModalProps) {
  const form = useRef<HTMLFormElement>(null);
  const submission = useSubmission(form, 'Diagnostic failed.');
  const [sought, setSought] = useState(NOTHING_SOUGHT);
  const [answer, setAnswer] = useState<TransactionAnswer>();

  async function search(): Promise<Refusal | void> {
    // A message about a half-typed date replaces one from the query check for the same field.
    const errors = { ...findQueryErrors(sought), ...unfinishedDays(form.current!) };
    if (Object.keys(errors).length > 0) return { errors };
    const query = toTransactionQuery(sought);
    if (!query) return { message: 'Specify at least one of: date, amount, vendor.' };
    // Goes before the request, so that a failure never stands beside an older answer.
    setAnswer(undefined);
    const result = await diagnoseQuickBooksTransaction(query);
    if (!result.success) return result;
    setAnswer(result);
  }

  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <FinderDialog
        form={form}
        submission={submission}
        sought={sought}
        onChange={(changes) => setSought({ ...sought, ...changes })}
        search={search}
        answer={answer}
        onClose={onClose}
      />
    </FadeOut>
  );
}
