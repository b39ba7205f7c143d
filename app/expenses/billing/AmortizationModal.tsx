import { Info } from 'lucide-react';
import { useState } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import type { Expense, ExpenseAmortization } from '#core/records/expense.ts';
import { getExpenseAmortization } from '#core/services/expenses.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { FULL_ON_PHONES } from '#ui/dialogs/fullOnPhones.ts';
import type { Column } from '#ui/lists/column.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { DrawDown } from './DrawDown.tsx';

interface AmortizationModalProps {
  /** None: it is closed. */
  readonly expenseId: Expense['id'] | undefined;
  readonly onClose: () => void;
}

/** Where an expense was billed, and what goes on billing it. */
export function AmortizationModal({ expenseId, onClose }: AmortizationModalProps) {
  const [shownId, setShownId] = useState(expenseId); // also while it fades out
  if (expenseId !== undefined && expenseId !== shownId) setShownId(expenseId);
  return (
    <FadeOut isOpen={expenseId !== undefined} ms={300}>
      <AmortizationDialog expenseId={shownId!} onClose={onClose} />
    </FadeOut>
  );
}

const TITLE = 'Where this expense went';
const SPINNER = (
  <span className="grid place-items-center py-10">
    <Spinner size="lg" />
  </span>
);

function AmortizationDialog({
  expenseId,
  onClose,
}: {
  readonly expenseId: Expense['id'];
  readonly onClose: () => void;
}) {
  const request = useRequest(String(expenseId), (signal) => getExpenseAmortization(expenseId, signal));
  return (
    <Dialog name={TITLE} className={`w-[720px] ${FULL_ON_PHONES}`} onClose={onClose}>
      <DialogHead title={TITLE} onClose={onClose} />
      <div className="tlm-scrollbar flex flex-1 flex-col gap-4 overflow-auto px-6 py-4 max-md:px-4">
        <Loaded
          request={request}
          skeleton={SPINNER}
          failureText={`Couldn't load amortization data. ${request.failure ?? ''}`}
        >
          {(answer) => <Amortization {...answer} />}
        </Loaded>
      </div>
    </Dialog>
  );
}

function Amortization({ line_items: lines, recurring_items: repeated, ...drawnDown }: ExpenseAmortization) {
  const { notes, report_at, expense: cost } = drawnDown.expense;
  return (
    <>
      <section className="rounded-card bg-fill px-4 py-3">
        <h3 className="text-11 font-semibold text-ink-3">SOURCE EXPENSE</h3>
        <p className="truncate" title={notes ?? undefined}>
          {notes || '(no description)'}
        </p>
        <p className="flex justify-between gap-3 text-12 text-ink-2">
          {report_at}
          <span>
            <Money amount={cost ?? 0} kind="workerRate" className="font-semibold text-ink" /> cost
          </span>
        </p>
      </section>
      <DrawDown {...drawnDown} />
      <section>
        <h3 className={SECTION}>Invoice line items ({lines.length})</h3>
        {lines.length === 0 ? (
          <p className="text-ink-2">Nothing billed yet. Add to an invoice via the picker on /expenses.</p>
        ) : (
          <DataTable
            label="Invoice line items"
            columns={LINES}
            rows={lines.map((line) => ({ ...line, id: line.item_id }))}
          />
        )}
      </section>
      {repeated.length > 0 && (
        <section>
          <h3 className={SECTION}>Active recurring items ({repeated.length})</h3>
          <DataTable label="Active recurring items" columns={REPEATED} rows={repeated} />
          <p className="tlm-notice mt-3">
            <Info className="tlm-i" />
            <span>
              These recurring items charge their clients each batch invoice run, with each charge counting toward this
              expense's amortization. Deactivate the recurring item from <b>/invoiceable → Recurring items</b> when you
              don't want the draw-down to continue.
            </span>
          </p>
        </section>
      )}
    </>
  );
}

const SECTION = 'mb-2 text-12 font-semibold text-ink-2 uppercase';
const NONE = <span className="text-ink-3">—</span>;

type Line = ExpenseAmortization['line_items'][number];
const LINES: readonly Column<Line>[] = [
  { head: 'Date', onPhone: 'line', cell: (line) => <span className="whitespace-nowrap">{line.invoice_date}</span> },
  { head: 'Invoice', onPhone: 'title', cell: (line) => `#${line.invoice_number}` },
  { head: 'Client', onPhone: 'subtitle', cell: (line) => line.client_name || NONE },
  { head: 'Status', onPhone: 'end', cell: (line) => <span className="capitalize">{line.invoice_status}</span> },
  {
    head: 'Amount',
    kind: 'number',
    onPhone: 'key',
    cell: (line) => <Money amount={line.amount ?? 0} kind="clientRate" />,
  },
];

type Repeated = ExpenseAmortization['recurring_items'][number];
const REPEATED: readonly Column<Repeated>[] = [
  { head: 'Project', onPhone: 'subtitle', cell: (item) => item.project_name || NONE },
  { head: 'Description', onPhone: 'title', cell: (item) => item.description },
  {
    head: 'Per period',
    kind: 'number',
    onPhone: 'key',
    cell: (item) => <Money amount={item.cost ?? 0} kind="clientRate" />,
  },
];
