import { CircleCheck } from 'lucide-react';
import { useContext } from 'react';
import { deleteItem } from '#components/invoices/items/deleteItem.ts';
import { RECURRING } from '#components/invoices/items/itemKinds.ts';
import { Money } from '#components/presentation/Money.tsx';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { counted } from '#core/lib/counted.ts';
import type { BatchResult, FullyAmortizedAlert } from '#core/records/batchInvoice.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { FormAction } from '#ui/dialogs/FormAction.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

type Alerts = BatchResult['fully_amortized_alerts'];

interface BatchDoneProps {
  readonly result: BatchResult;
  readonly onAlertsChange: (edit: (alerts: Alerts) => Alerts) => void;
}

/** How many invoices there are now, and which recurring items have nothing left to pay back. */
export function BatchDone({ result: { totals, fully_amortized_alerts: alerts }, onAlertsChange }: BatchDoneProps) {
  const count = totals?.invoices_created ?? 0;
  return (
    <>
      <p className="flex items-center gap-3 text-16 leading-6">
        <CircleCheck className="tlm-i tlm-i-24 flex-none text-success-ink" />
        <span>
          Created <b className="font-semibold">{count}</b> invoice{count === 1 ? '' : 's'} totaling{' '}
          <Money amount={totals?.total_amount ?? 0} kind="clientRate" format="plain" className="font-semibold" />.
        </span>
      </p>
      <p className="text-ink-2">
        They're listed on /invoices in <em>open</em> status. Review each one to add a payment due date, edit line items,
        or send.
      </p>
      {alerts.length > 0 && (
        <section className="rounded-card bg-warning-tint p-4">
          <h3 className="font-semibold">{counted(alerts.length, 'recurring item')} fully amortized</h3>
          <p className="text-ink-2">
            These recurring charges have now covered the expense they were amortizing. Deactivate to stop billing the
            client for them — leaving them active would over-recover the cost.
          </p>
          {alerts.map((alert) => (
            <AmortizedAlertRow key={alert.recurring_item_id} alert={alert} onAlertsChange={onAlertsChange} />
          ))}
        </section>
      )}
    </>
  );
}

interface AmortizedAlertRowProps extends Pick<BatchDoneProps, 'onAlertsChange'> {
  readonly alert: FullyAmortizedAlert;
}

const DEACTIVATED = { message: 'Recurring item deactivated.', failureText: "Couldn't deactivate." };

function AmortizedAlertRow({ alert, onAlertsChange }: AmortizedAlertRowProps) {
  const store = useContext(StoreContext)!;
  const moneyText = useMoneyText();
  const { recurring_item_id: id, recurring_description, amortized_amount, expense_cost, expense_notes } = alert;
  const billed = moneyText(amortized_amount, 'clientRate', 'plain');
  const covered = `covered ${billed} of ${moneyText(expense_cost, 'workerRate', 'plain')} on "${expense_notes ?? ''}"`;

  async function deactivate() {
    const answer = await RECURRING.list(new AbortController().signal); // not an older answer
    if (!answer.success) return toastFailure({ ...answer, message: '' }, DEACTIVATED.failureText);
    const item = answer.items.find((one) => one.id === id);
    const removeAlert = () => onAlertsChange((all) => all.filter((one) => one.recurring_item_id !== id));
    if (!item) return removeAlert(); // somebody else was quicker
    RECURRING.change(store, () => answer.items);
    const onChanged = (again?: typeof item) =>
      again ? onAlertsChange((all) => [...all, { ...alert, recurring_item_id: again.id }]) : removeAlert();
    await deleteItem(RECURRING, item, store, onChanged, DEACTIVATED);
  }

  return (
    <div className="mt-3 flex items-center gap-3 border-t border-warning/35 pt-3">
      <div className="min-w-0 flex-1">
        <p className="truncate font-semibold" title={recurring_description}>
          {recurring_description}
        </p>
        <p className="truncate text-12 text-ink-2" title={covered}>
          {covered}
        </p>
      </div>
      <FormAction className="btn-secondary" work={deactivate}>
        Deactivate
      </FormAction>
    </div>
  );
}
