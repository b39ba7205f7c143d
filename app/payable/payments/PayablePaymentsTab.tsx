import { type ReactNode, useContext, useMemo, useState } from 'react';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DraftNotice } from '#ui/dialogs/DraftNotice.tsx';
import { FieldErrorsContext } from '#ui/forms/fieldErrors.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { paymentColumns } from './paymentColumns.tsx';
import { PaymentEditorContext } from './paymentEditorContext.ts';
import { type PaymentLine, paymentLines, type TransactionLine } from './paymentLines.ts';
import { TimesheetPaymentModal } from './TimesheetPaymentModal.tsx';
import { usePaymentDeletion } from './usePaymentDeletion.ts';
import { usePaymentEditor } from './usePaymentEditor.ts';
import { useTakePayment } from './useTakePayment.ts';
import { useTransactionDialog } from './useTransactionDialog.ts';

interface PayablePaymentsTabProps {
  /** Draw the tab from the page's opening on: it keeps what is typed there while another one is in view. */
  readonly isShown: boolean;
  /** While a list is awaited that takes the place of the present one. */
  readonly isLoading: boolean;
  /** A `FailureNotice`. */
  readonly failure?: ReactNode;
  readonly onShowTimersByPaymentId: (id: TimesheetPayment['id']) => void;
  /** Has the payments loaded anew. */
  readonly refresh: () => void;
}

const lookOf = (line: PaymentLine | TransactionLine) =>
  'transaction' in line ? 'part' : line.stays ? 'edited' : undefined;

/** The payments to workers that the page has loaded, each with its transactions. */
export function PayablePaymentsTab({
  isShown,
  isLoading,
  failure,
  onShowTimersByPaymentId,
  refresh,
}: PayablePaymentsTabProps) {
  const { payments } = useAppContext().state;
  const take = useTakePayment();
  const [expanded, setExpanded] = useState<ReadonlySet<TimesheetPayment['id']>>(new Set());
  const editor = usePaymentEditor(payments, take);
  const dialog = useTransactionDialog(take, (id) => setExpanded((ids) => new Set(ids).add(id)));
  const deletion = usePaymentDeletion(take, refresh);

  const showTimers = useSteadyCallback(onShowTimersByPaymentId);
  const edit = useSteadyCallback(editor.open);
  const deletePayment = useSteadyCallback(deletion.deletePayment);
  const deleteTransaction = useSteadyCallback(deletion.deleteTransaction);
  const addTransaction = dialog.open;
  const columns = useMemo(() => {
    const toggle = (id: TimesheetPayment['id']) =>
      setExpanded((ids) => new Set(ids.has(id) ? [...ids].filter((other) => other !== id) : [...ids, id]));
    return paymentColumns({ showTimers, toggle, edit, addTransaction, deletePayment, deleteTransaction });
  }, [showTimers, edit, addTransaction, deletePayment, deleteTransaction]);

  const { editedId, draft } = editor;
  const hasNotice = draft.isBack || draft.outdated.length > 0;
  const lines = useMemo(
    () => paymentLines(payments, { expanded, edited: editedId, notice: hasNotice && <EditorNotice /> }),
    [payments, expanded, editedId, hasNotice],
  );
  return (
    <PaymentEditorContext value={editor}>
      <FieldErrorsContext value={editor.errors}>
        {/* A long table that is measured while it is hidden would draw all its rows. */}
        {isShown && (
          <DataTable
            label="Payments"
            columns={columns}
            rows={lines}
            lookOf={lookOf}
            isLoading={isLoading}
            failure={failure}
            empty="No list exist"
          />
        )}
      </FieldErrorsContext>
      <TimesheetPaymentModal
        isOpen={dialog.target !== undefined}
        mode="transaction"
        of={dialog.target?.id ?? ''}
        pay_amount={dialog.target?.left_amount ?? 0}
        onCreatePayment={dialog.add}
        onClose={() => void dialog.close()}
      />
    </PaymentEditorContext>
  );
}

/** What became of words that were typed earlier, or of a field that somebody else has changed meanwhile. */
function EditorNotice() {
  const { draft, isSaving } = useContext(PaymentEditorContext)!;
  return (
    <div className="-mt-3 -ml-3">
      <DraftNotice draft={draft} isBusy={isSaving} />
    </div>
  );
}
