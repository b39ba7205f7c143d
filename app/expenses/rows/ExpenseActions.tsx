/*
 * Offers what can be done with a single expense: save its classification as a rule, push it to
 * QuickBooks, split it or delete it. Each button appears only where its step makes sense, judged
 * by the edited version of the row. Rules, pushes and deletions run through the helpers in
 * changes, which get names and amounts as ready text; a split is merely announced to the page,
 * which opens the dialog.
 */
import { ArrowUp, BookmarkPlus, Split, X } from 'lucide-react';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { expenseEdits } from '#core/expenses/expenseEdits.ts';
import { clientOfExpense } from '#core/lib/clientOfExpense.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Expense } from '#core/records/expense.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useEdited } from '#core/store/useEdited.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { pushExpense } from '../changes/pushExpense.ts';
import { removeExpense } from '../changes/removeExpense.ts';
import { saveRule } from '../changes/saveRule.ts';
import { EXPENSE_KINDS } from '../expenseKinds.ts';
import { moneyKindOf } from '../moneyKindOf.ts';
import { nameOfExpense } from '../nameOfExpense.ts';

interface ExpenseActionsProps {
  readonly expense: Expense;
  readonly onSplit: (expense: Expense) => void;
  readonly onRemoved: (expense: Expense) => void;
}

const PUSH_TIP =
  'Push this classification (kind → QB account, client → QB customer) back to the QuickBooks Purchase. Requires kind→account mappings configured in Settings → QuickBooks.';
const SPLIT_TIP = 'Split into multiple project-attributed children (e.g., shared hosting cost across clients)';

export function ExpenseActions({ expense, onSplit, onRemoved }: ExpenseActionsProps) {
  const edited = useEdited(expenseEdits, expense.id, expense);
  const { getItem } = useAppContext();
  const money = useMoneyText();
  const { vendor, kind, project_id, client_id } = edited;
  const subject = nameOfExpense(expense);

  // Undefined while no kind is set, in which case the push button isn't shown either.
  const kindName = EXPENSE_KINDS.find(({ value }) => value === kind)?.label;
  // The projects take part because clientOfExpense works out the payer from them and the expense.
  // It runs on a click, so drawing the rows needs no search through the clients.
  const findClient = () => {
    const payer = clientOfExpense(edited, getItem('projects'));
    return getItem('clients').find(({ id }) => sameId(id, payer));
  };

  // Puts into words what the rule will set. An id whose record isn't loaded is still mentioned:
  // project_id 4 without a match gives 'the project of this expense'. The client is listed only if
  // the expense has its own client_id, not if it merely follows from the project.
  const saveAsRule = () => {
    const project = getItem('projects').find(({ id }) => sameId(id, project_id));
    const client = findClient();
    return saveRule(edited, [
      ...(kindName ? [`the kind ${kindName}`] : []),
      ...(project_id ? [`the project ${project?.name ?? 'of this expense'}`] : []),
      ...(client_id ? [`the client ${client?.name ?? 'of this expense'}`] : []),
    ]);
  };
  const remove = async () => {
    // Stays undefined when nothing was amortized. Both amounts become text by their kind of money,
    // so an owner's draw is treated as profit and not as a cost.
    const billed = edited.amortized_amount ? money(edited.amortized_amount, 'clientRate') : undefined;
    const cost = money(edited.expense ?? 0, moneyKindOf(kind));
    // The row leaves the list only after a removal that went through; otherwise nothing here
    // changes.
    if (await removeExpense(edited, { cost, billed })) onRemoved(expense);
  };

  // A rule needs a vendor to match and at least one thing to set. A push needs a QuickBooks id and
  // a kind. A split needs an amount above zero that isn't invoiced: 40 can be split, a refund of
  // -40 can't. The page gets the edited version for it, so the dialog starts from what the row
  // shows.
  return (
    <span className="-my-1 flex justify-end">
      {vendor && (kind || project_id || client_id) && (
        <IconButton
          Icon={BookmarkPlus}
          label="Save as rule"
          tip={`Save this classification as a rule for "${vendor}". Future imports will auto-apply; existing unclassified ${vendor} rows inherit now.`}
          subject={subject}
          onClick={() => void saveAsRule()}
        />
      )}
      {edited.quickbooks_expense_id && kind && (
        <IconButton
          Icon={ArrowUp}
          label="Push to QuickBooks"
          tip={PUSH_TIP}
          subject={subject}
          onClick={() => void pushExpense(edited, { kind: kindName!, client: findClient()?.name })}
        />
      )}
      {Number(edited.expense) > 0 && !edited.is_invoiced && (
        <IconButton Icon={Split} label="Split" tip={SPLIT_TIP} subject={subject} onClick={() => onSplit(edited)} />
      )}
      <IconButton Icon={X} label="Delete" subject={subject} onClick={() => void remove()} />
    </span>
  );
}
