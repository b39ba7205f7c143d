/*
 * Draws the field for the worker's payout beside a line with the margin and, for a saved task, a
 * checkbox that approves the payout. The amounts are read from the text in taskData at each
 * render, so the margin follows taskData. The payout is edited through SavedField and the approval
 * through chooseField, both fed with the same props.
 */
import { formatMoney } from '#core/lib/formatMoney.ts';
import { readAmount, roundToCents } from '#core/lib/money.ts';
import { isPayableStatus } from '#core/lib/statuses.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { chooseField } from './chooseField.ts';
import { type EditedTask, SavedField } from './SavedField.tsx';

/**
 * Whatever falsy value readAmount gives counts as 0, so the sums below don't have to deal with a
 * missing amount or NaN.
 */
const amountOf = (typed: string) => readAmount(typed) || 0;

/** What a worker gets for a task with a price of its own, and what is left of that price. */
export function WorkerPayoutFields(edited: EditedTask) {
  const { taskData, saved } = edited;
  const { worker_payout_approved } = taskData;
  const price = amountOf(taskData.fixed_price);
  const payout = amountOf(taskData.worker_fixed_payout);
  // A price of 100 and a payout of 80 leave 20, shown with (20.0%). With a price of 0 and a payout
  // of 50 the margin is −50, in the danger colour, and the percentage is left out, as it would
  // divide by zero.
  const margin = roundToCents(price - payout);
  // Approval can be given only in a payable status. One already given can be withdrawn in any
  // status, since the checkbox is disabled only while it is unticked.
  const isFinished = isPayableStatus(taskData.status);

  return (
    <div className="col-span-full grid gap-x-4 gap-y-2 @min-[420px]:grid-cols-2">
      <SavedField
        {...edited}
        name="worker_fixed_payout"
        label="Worker Fixed Payout ($)"
        placeholder="Worker Fixed Payout"
      />
      <div className="grid content-start gap-2 @min-[420px]:pt-7">
        {(price > 0 || payout > 0) && (
          <p className="tlm-num text-12 whitespace-normal text-ink-3">
            <span className={margin < 0 ? 'font-medium text-danger-ink' : 'font-medium text-ink'}>
              Margin: {formatMoney(margin, 'localShort')}
            </span>{' '}
            {price > 0 && `(${((margin / price) * 100).toFixed(1)}%) `}
            <span className="whitespace-nowrap">
              = Client {formatMoney(price, 'localShort')} − Worker {formatMoney(payout, 'localShort')}
            </span>
          </p>
        )}
        {saved && (
          <div>
            <label className="inline-flex items-center gap-2">
              <Checkbox
                checked={worker_payout_approved}
                disabled={!isFinished && !worker_payout_approved}
                onChange={(event) => chooseField(edited, 'worker_payout_approved', event.target.checked)}
              />
              Approved for payout
            </label>
            {!isFinished && <p className="tlm-hint">Mark the task Done before approving payout.</p>}
          </div>
        )}
      </div>
    </div>
  );
}
