import { Check } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { ProjectPickerButton } from '#components/projects/ProjectPickerButton.tsx';
import { counted } from '#core/lib/counted.ts';
import { groupDigits } from '#core/lib/money.ts';
import type { Expense, ExpenseKind } from '#core/records/expense.ts';
import type { Project } from '#core/records/project.ts';
import { bulkAssignExpenses, type CategoryChoice } from '#core/services/expenses.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import type { Selection } from '#ui/lists/useSelection.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { toastUndoable } from '#ui/toasts/toasts.ts';
import { askForCategory } from '../categories/askForCategory.ts';
import { ASK_FOR_NAME, CategoryOptionList } from '../categories/CategoryOptionList.tsx';
import type { ExpenseCategories } from '../categories/useExpenseCategories.ts';
import { chosenCategory } from '../changes/categoryChoice.ts';
import { EXPENSE_KINDS } from '../expenseKinds.ts';
import type { ExpenseList } from '../list/useExpenseList.ts';
import { acceptCategories } from './acceptCategories.ts';
import { SelectedBar } from './SelectedBar.tsx';
import { type BulkStep, useBulkStep } from './useBulkStep.ts';

interface ExpenseBulkBarProps {
  readonly list: ExpenseList;
  readonly categories: ExpenseCategories;
  readonly projects: readonly Project[];
  /** It changes the ticked expenses that are listed, and leaves the others ticked. */
  readonly selection: Selection<Expense['id']>;
}

const ACCEPT_TIP = 'Create a category of your own matching what QuickBooks calls each of these, and assign it.';

/** Changes all selected expenses at once. What is picked stays until that is done, also while nothing is selected. */
export function ExpenseBulkBar({ list, categories, projects, selection }: ExpenseBulkBarProps) {
  const { rows = [], rowCount, isLoading } = list;
  const [project, setProject] = useState<Project>();
  const [kind, setKind] = useState<ExpenseKind | ''>('');
  const [category, setCategory] = useState('');
  const signalUntilLeft = useSignalUntilLeft();
  const expenses = rows.filter(({ id }) => selection.selected.has(id));
  const { run, runOrTell, isRunning } = useBulkStep(expenses, selection);
  if (expenses.length === 0) return null;

  const isPart = expenses.length === rows.length && rowCount > rows.length;
  const count = [expenses.length, ...(isPart ? [rowCount] : [])].map((number) => groupDigits(String(number)));
  const isOff = isRunning || isLoading; // what is in view may not be what the filters say

  const assign = ({ id, name, client_id }: Project) => {
    const sorting = { project_id: id, ...(client_id && { client_id }) };
    return runOrTell({
      sortingOf: () => sorting,
      send: (ids) => bulkAssignExpenses(ids, sorting),
      tell: (updated) => `Assigned ${counted(updated, 'expense')} to ${name || 'project'}.`,
      failureText: 'Bulk assign failed.',
      onDone: () => setProject(undefined),
    });
  };
  const mark = (chosen: ExpenseKind) => {
    const label = EXPENSE_KINDS.find(({ value }) => value === chosen)!.told;
    return runOrTell({
      sortingOf: () => ({ kind: chosen }),
      send: (ids) => bulkAssignExpenses(ids, { kind: chosen }),
      tell: (updated) => `Marked ${counted(updated, 'expense')} as ${label}.`,
      failureText: "Couldn't set the kind.",
      onDone: () => setKind(''),
    });
  };
  const categoryStep = (choice: CategoryChoice): BulkStep => {
    const known = categories.own.find(({ id }) => String(id) === choice);
    const sorting = chosenCategory(choice, known?.name ?? null);
    return {
      sortingOf: () => sorting,
      send: (ids) => bulkAssignExpenses(ids, { category_id: choice }),
      tell: (updated) => `Categorised ${counted(updated, 'expense')}.`,
      failureText: "Couldn't set that category.",
      onDone() {
        setCategory('');
        void categories.reload();
      },
    };
  };
  const categorise = () =>
    category === ASK_FOR_NAME
      ? askForCategory((choice) => run(categoryStep(choice)))
      : runOrTell(categoryStep(category as CategoryChoice));

  const clear = () => {
    const ids = [...selection.selected];
    selection.select(ids, false);
    if (ids.length > 1)
      toastUndoable(`Cleared ${ids.length} ticks.`, () => selection.select(ids, true), { signal: signalUntilLeft() });
  };

  const step = (label: string, isChosen: boolean, go: () => unknown, icon?: ReactNode): ReactNode => (
    <button
      type="button"
      className="tlm-btn btn-secondary btn-sm"
      disabled={isOff || !isChosen}
      onClick={() => void go()}
    >
      {icon}
      {label}
    </button>
  );
  return (
    <SelectedBar isBusy={isRunning}>
      <b role="status" className="font-semibold">
        {count.join(' of ')} selected
      </b>
      <span className="text-ink-2">→ assign to project:</span>
      <ProjectPickerButton
        look="field"
        projects={projects}
        selectedProjectId={project?.id}
        placeholder="Pick a project…"
        className="w-34! whitespace-nowrap"
        onSelect={setProject}
      />
      {step('Assign project', project !== undefined, () => assign(project!), <Check className="tlm-i tlm-i-14" />)}
      <span className="text-ink-2">or set kind:</span>
      <SelectInput
        size="sm"
        aria-label="Kind of the selected"
        className="field-sizing-content w-auto"
        value={kind}
        onChange={({ target }) => setKind(target.value as ExpenseKind | '')}
      >
        <option value="">Pick a kind…</option>
        {EXPENSE_KINDS.map(({ value, short }) => (
          <option key={value} value={value}>
            {short}
          </option>
        ))}
      </SelectInput>
      {step('Set kind', kind !== '', () => mark(kind as ExpenseKind))}
      <span className="text-ink-2">or category:</span>
      <SelectInput
        size="sm"
        aria-label="Category of the selected"
        className="field-sizing-content w-auto max-w-40"
        value={category}
        onChange={({ target }) => setCategory(target.value)}
      >
        <option value="">Pick a category…</option>
        <CategoryOptionList options={categories.options} />
      </SelectInput>
      {step('Set category', category !== '', categorise)}
      <HoverTooltip text={ACCEPT_TIP}>
        <button
          type="button"
          className="tlm-btn btn-secondary btn-sm"
          disabled={isOff}
          onClick={() => void runOrTell(acceptCategories(categories))}
        >
          Accept QuickBooks category
        </button>
      </HoverTooltip>
      <button type="button" className="tlm-btn btn-ghost btn-sm md:ml-auto" onClick={clear}>
        Clear
      </button>
    </SelectedBar>
  );
}
