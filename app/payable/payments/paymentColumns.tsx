/*
 * Draws payments and the transactions below them as rows of one table. Each column is described
 * once, with a renderer for payments and, in some, another for transactions; `paymentColumns`
 * folds the two into the single cell function that a table column has. That function picks the
 * renderer by the kind of line and puts an EditedCell in place of the value while the payment is
 * being corrected. Clicks on the buttons of a row go out through the callbacks in `steps`, which
 * the caller supplies.
 */
import { BanknoteArrowUp, ChevronDown, ChevronRight, Pencil, Trash2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { useColleague } from '#components/people/useColleague.ts';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { Money } from '#components/presentation/Money.tsx';
import { readInstant } from '#core/lib/time.ts';
import type { TimesheetPayment, TimesheetTransaction } from '#core/records/timesheetPayment.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import type { Column } from '#ui/lists/column.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { EditedCell } from './EditedCell.tsx';
import type { PaymentEdit } from './editedPayment.ts';
import { EditorActions } from './EditorActions.tsx';
import type { PaymentLine, TransactionLine } from './paymentLines.ts';
import { editButtonOf } from './usePaymentEditor.ts';

/**
 * What the buttons in the rows set off. Deleting a transaction also hands over its payment, as the
 * list holds transactions inside their payment.
 */
interface PaymentSteps {
  readonly showTimers: (id: TimesheetPayment['id']) => void;
  readonly toggle: (id: TimesheetPayment['id']) => void;
  readonly edit: (id: TimesheetPayment['id']) => void;
  readonly addTransaction: (payment: TimesheetPayment) => void;
  readonly deletePayment: (payment: TimesheetPayment) => void;
  readonly deleteTransaction: (payment: TimesheetPayment, transaction: TimesheetTransaction) => void;
}

type Line = PaymentLine | TransactionLine;

/**
 * `cell` is left out because it is put together from `payment` and `transaction`. `head` is
 * narrowed to plain text because it also serves as the label of the field in the edited row.
 */
interface PaymentColumn extends Omit<Column<Line>, 'cell' | 'head'> {
  readonly head: string;
  /** Of the head. */
  readonly className?: string;
  /** What the editor changes in it. */
  readonly field?: keyof PaymentEdit;
  readonly payment: (payment: TimesheetPayment, line: PaymentLine) => ReactNode;
  /**
   * Without it the column stays blank in the rows of transactions, as the optional call then gives
   * undefined.
   */
  readonly transaction?: (transaction: TimesheetTransaction, payment: TimesheetPayment) => ReactNode;
}

/** Tells the buttons of the rows apart. */
const nameOf = (check_no: string | null, day: string | null) => check_no || day;

/** The columns of the payments and of the transactions below them. */
export const paymentColumns = (steps: PaymentSteps): readonly Column<Line>[] =>
  columnsWith(steps).map(({ head, className, field, payment, transaction, ...column }) => ({
    ...column,
    head: className ? <span className={className}>{head}</span> : head,
    cell(line) {
      // Only the lines of transactions have this key. `payment` couldn't tell the two kinds apart,
      // since both carry it.
      if ('transaction' in line) return transaction?.(line.transaction, line.payment);
      // A column without a `field`, such as Created By, goes on showing its plain content in the
      // row being corrected. Actions relies on this: its own renderer is still called there and
      // swaps the buttons itself.
      return line.stays && field ? <EditedCell name={field} label={head} /> : payment(line.payment, line);
    },
  }));

/**
 * As a const it is set only once the module has run to this point, so `paymentColumns` above must
 * not be called while the module is still loading.
 */
const columnsWith = (steps: PaymentSteps): readonly PaymentColumn[] => [
  {
    head: 'Type',
    className: 'pl-7',
    width: 136,
    onPhone: 'title',
    field: 'type',
    // The label of the toggle takes the check number, or the day of payment when the number is
    // null or empty, as `||` passes over both.
    payment: ({ id, type, check_no, payed_at }, { isExpanded }) => (
      <span className="-my-1 flex items-center gap-1">
        <button
          type="button"
          className="tlm-target grid size-6 flex-none cursor-pointer place-items-center rounded-md text-ink-3 hover:bg-fill"
          aria-expanded={isExpanded}
          aria-label={rowLabel('Transactions', nameOf(check_no, payed_at))}
          onClick={() => steps.toggle(id)}
        >
          {isExpanded ? <ChevronDown className="tlm-i tlm-i-14" /> : <ChevronRight className="tlm-i tlm-i-14" />}
        </button>
        <MethodBadge type={type} />
        <NumberBeside text={check_no} />
      </span>
    ),
    // The toggle of a payment is 24px wide with a gap of 4px after it. The pl-7 makes up for these
    // 28px, so that on phones the badge stands right below that of the payment; from md on, pl-10
    // sets it 12px further in.
    transaction: ({ type, check_no }) => (
      <span className="-my-0.5 flex items-center gap-1 pl-7 md:pl-10">
        <MethodBadge type={type} />
        <NumberBeside text={check_no} />
      </span>
    ),
  },
  {
    head: 'Number',
    width: 120,
    grows: true,
    onPhone: 'off',
    field: 'check_no',
    payment: ({ check_no }) => <CutNumber text={check_no} />,
    transaction: ({ check_no }) => <CutNumber text={check_no} />,
  },
  {
    head: 'Amount',
    width: 116,
    kind: 'number',
    onPhone: 'key',
    field: 'amount',
    // React draws a bare 0 but leaves out false, so without Boolean an amount of 0 would put a
    // stray "0" in the cell. A null amount leaves the cell empty too.
    payment: ({ id, amount }) =>
      Boolean(amount) && (
        <button
          ref={passFocusOn}
          type="button"
          className="tlm-target cursor-pointer font-semibold hover:text-primary-ink hover:underline"
          title="Show its timers"
          onClick={() => steps.showTimers(id)}
        >
          <Money amount={amount} kind="workerRate" className="text-13 leading-4" />
        </button>
      ),
    transaction: ({ amount }) => Boolean(amount) && <Money amount={amount} kind="workerRate" />,
  },
  {
    head: 'Left Amount',
    width: 116,
    kind: 'number',
    onPhone: 'third',
    field: 'left_amount',
    // Number turns null into 0, so a missing amount, 0 and anything below it all leave the cell
    // empty.
    payment: ({ left_amount }) =>
      Number(left_amount) > 0 && <Money amount={left_amount} kind="workerRate" className="text-warning-ink" />,
  },
  {
    head: 'Fee',
    width: 88,
    kind: 'number',
    onPhone: 'third',
    field: 'fee',
    payment: ({ fee }) => Number(fee) > 0 && <Money amount={fee} kind="workerRate" />,
    transaction: ({ fee }) => Number(fee) > 0 && <Money amount={fee} kind="workerRate" />,
  },
  {
    head: 'Payment Date',
    width: 148,
    onPhone: 'third',
    field: 'payed_at',
    payment: ({ payed_at }) => <Day text={payed_at} />,
    // Ten characters are the length of YYYY-MM-DD, so whatever follows the day is dropped. This
    // cuts the text alone, without reading it as a point in time as Created At does.
    transaction: ({ paid_at }) => <Day text={paid_at?.slice(0, 10)} />,
  },
  {
    head: 'User',
    width: 68,
    onPhone: 'foot',
    field: 'company_user_id',
    payment: ({ company_user_id }) => <Member id={company_user_id} />,
  },
  {
    head: 'Created By',
    width: 92,
    onPhone: 'off',
    payment: ({ paid_by_company_user_id }) => <Member id={paid_by_company_user_id} />,
    transaction: ({ paid_by_company_user_id }) => <Member id={paid_by_company_user_id} />,
  },
  {
    head: 'Status',
    width: 112,
    onPhone: 'foot',
    field: 'status',
    // Any status but exactly "PAID" gets the warning colours.
    payment: ({ status }) => (
      <span className={`tlm-badge ${status === 'PAID' ? 'badge-success' : 'badge-warning'}`}>{status}</span>
    ),
  },
  {
    head: 'Created At',
    width: 104,
    onPhone: 'off',
    // Where no instant can be read the result is undefined, and Day leaves the cell blank.
    payment: ({ created_at }) => <Day text={readInstant(created_at)?.format('YYYY-MM-DD')} />,
    transaction: ({ created_at }) => <Day text={readInstant(created_at)?.format('YYYY-MM-DD')} />,
  },
  {
    head: 'Actions',
    className: 'block text-right',
    width: 112,
    kind: 'controls',
    onPhone: 'end',
    // The three buttons below aren't drawn while the payment is being corrected. The id on the
    // Edit button has to come from `editButtonOf`, because usePaymentEditor looks the button up by
    // it to give the focus back when the editor closes.
    payment(payment, { stays }) {
      if (stays) return <EditorActions />;
      const subject = nameOf(payment.check_no, payment.payed_at);
      return (
        <RowActions>
          <IconButton
            Icon={BanknoteArrowUp}
            label="Add Payment"
            subject={subject}
            onClick={() => steps.addTransaction(payment)}
          />
          <IconButton
            Icon={Pencil}
            id={editButtonOf(payment.id)}
            label="Edit"
            subject={subject}
            onClick={() => steps.edit(payment.id)}
          />
          <IconButton Icon={Trash2} label="Delete" subject={subject} onClick={() => steps.deletePayment(payment)} />
        </RowActions>
      );
    },
    transaction: (transaction, payment) => (
      <RowActions>
        <IconButton
          Icon={Trash2}
          label="Delete transaction"
          subject={nameOf(transaction.check_no, transaction.paid_at)}
          onClick={() => steps.deleteTransaction(payment, transaction)}
        />
      </RowActions>
    ),
  },
];

const RowActions = ({ children }: { readonly children: ReactNode }) => (
  <span className="-my-1 flex justify-end">{children}</span>
);

/**
 * A type of "other" reads OTHER; without a type a dash stands in for the badge.
 */
const MethodBadge = ({ type }: Pick<TimesheetPayment, 'type'>) =>
  type ? <span className="tlm-badge">{type.toUpperCase()}</span> : '-';

/**
 * Up to 20 characters are shown whole. From 21 on, the first 20 are followed by dots and the full
 * text moves to the tooltip. Null and empty text are returned as they are, which draws nothing.
 */
function CutNumber({ text }: { readonly text: string | null }) {
  if (!text || text.length <= 20) return text;
  return <span title={text}>{text.slice(0, 20)}....</span>;
}

/** On phones it stands in the title. No text of the page, which has it in its own cell. */
const NumberBeside = ({ text }: { readonly text: string | null }) => (
  <span className="ml-1 truncate font-normal before:content-[attr(data-text)] md:hidden" data-text={text} aria-hidden />
);

/**
 * Null, undefined and empty text are passed through and draw nothing, so callers needn't check
 * first.
 */
const Day = ({ text }: { readonly text: string | null | undefined }) => text && <span className="tlm-num">{text}</span>;

/**
 * A component of its own because `useColleague` is a hook. The renderers in the column list are
 * plain functions called for one kind of line or the other, where the order of hooks could change
 * between renders.
 */
function Member({ id }: { readonly id: TimesheetPayment['paid_by_company_user_id'] }) {
  const person = useColleague(id);
  return <UserAvatar user={person} size="sm" className="-my-1" />;
}
