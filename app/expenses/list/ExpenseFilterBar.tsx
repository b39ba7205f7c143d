/*
 * Renders the row of controls that edit the filters of the expense list. It holds no filter state:
 * each control shows its value from `list.filters` and hands back just the fields it changes
 * through `list.change`, which merges them into the rest. The fixed choices are tables at module
 * level, while those for categories are built on each render from the company's own categories and
 * the names that came with the list. Whether closed projects are included isn't a filter and goes
 * to the parent separately.
 */
import { ListFilter } from 'lucide-react';
import { PeriodFields } from '#components/reports/PeriodFields.tsx';
import type { ExpenseCategory } from '#core/records/expense.ts';
import { FilterBar } from '#ui/browse/FilterBar.tsx';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { SearchField } from '#ui/forms/SearchField.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { EXPENSE_KINDS } from '../expenseKinds.ts';
import { AmountLimits } from './AmountLimits.tsx';
import { type ExpenseFilters, USUAL_FILTERS } from './expenseFilters.ts';
import type { ExpenseList } from './useExpenseList.ts';

interface ExpenseFilterBarProps {
  readonly list: Pick<ExpenseList, 'filters' | 'change' | 'qbCategories'>;
  readonly ownCategories: readonly ExpenseCategory[];
  /** Whether closed projects can be picked, too. */
  readonly includesClosed: boolean;
  readonly onIncludeClosed: (includesClosed: boolean) => void;
}

/**
 * Values are plain texts, so the compiler doesn't notice one that `ExpenseFilters` lacks. Values
 * of status, source, kind and order must also be among `CHOICES` in filterStorage.ts: otherwise
 * they work until the next visit and are then read as the usual ones.
 */
type Options = readonly (readonly [value: string, label: string])[];

const STATUSES: Options = [
  ['unattached', 'Unattached'],
  ['attached', 'Attached'],
  ['all', 'All statuses'],
];
const SOURCES: Options = [
  ['all', 'All sources'],
  ['imported', 'QB imported'],
  ['manual', 'Manually added'],
];
/**
 * The kinds come from the shared table, in its order. "none" is added by hand, since it stands for
 * expenses without a kind and isn't one itself.
 */
const KINDS: Options = [
  ['all', 'All kinds'],
  ...EXPENSE_KINDS.map(({ value, label }) => [value, label] as const),
  ['none', 'No kind set'],
];
const ORDERS: Options = [
  ['date', 'Newest first'],
  ['amount', 'Largest first'],
  ['description', 'By description'],
];

/** Narrows the expenses down, and puts them in order. */
export function ExpenseFilterBar({ list, ownCategories, includesClosed, onIncludeClosed }: ExpenseFilterBarProps) {
  const { filters, change, qbCategories } = list;
  // The filter's name is the key of the change, so choosing "Attached" under Status sends `{
  // statusFilter: 'attached' }` and leaves the other filters as they are.
  const select = (name: keyof ExpenseFilters, label: string, options: Options) => {
    const chosen = filters[name];
    // An order leaves nothing out, so "Largest first" isn't marked as filtering, while a status of
    // "attached" is, because the usual one is "all".
    const isFiltering = name !== 'sortBy' && chosen !== USUAL_FILTERS[name];
    return (
      <SelectInput
        size="sm"
        aria-label={label}
        className={`field-sizing-content w-auto max-w-56 ${isFiltering ? 'is-filtering' : ''}`}
        value={chosen}
        onChange={({ target }) => change({ [name]: target.value })}
      >
        {options.map(([value, text]) => (
          <option key={value} value={value}>
            {text}
          </option>
        ))}
      </SelectInput>
    );
  };
  // The filter keeps the id as text, and `withChosen` compares strictly: a numeric 7 wouldn't be
  // found for a chosen "7", which would then be added a second time.
  const own = ownCategories.map(({ id, name }) => [String(id), name] as const);
  // Entries without a name are dropped, as "none" already offers those expenses. The count is part
  // of the label alone: with `n` of 12, "Fuel" reads "Fuel (12)" but filters by "Fuel", so the
  // choice holds when the count changes.
  const fromQb = qbCategories
    .filter(({ quickbooks_category: name }) => name)
    .map(({ quickbooks_category: name, n }) => [name, `${name} (${n})`] as const);

  return (
    <FilterBar className="py-1 md:flex-wrap md:overflow-visible">
      <ListFilter className="tlm-i text-ink-3" aria-hidden="true" />
      {select('statusFilter', 'Status', STATUSES)}
      {select('sourceFilter', 'Source', SOURCES)}
      {select('kindFilter', 'Kind', KINDS)}
      {select('ownCategoryFilter', 'Category', [
        ['all', 'Any category of mine'],
        ['none', 'No category of mine'],
        ...withChosen(own, filters.ownCategoryFilter, 'One category of mine'),
      ])}
      <PeriodFields
        label="From"
        isFilter
        period={{ from: filters.from || undefined, to: filters.to || undefined }}
        onChange={({ from = '', to = '' }) => change({ from, to })}
      />
      {select('qbCategoryFilter', 'QuickBooks category', [
        ['all', 'Any QuickBooks category'],
        ['none', 'No category yet'],
        ...withChosen(fromQb, filters.qbCategoryFilter, filters.qbCategoryFilter),
      ])}
      <AmountLimits filters={filters} onChange={change} />
      <HoverTooltip text="Expenses still land on projects whose client has gone inactive. Off by default so the list stays short.">
        <label className="flex items-center gap-2 text-12 text-ink-2">
          <Checkbox checked={includesClosed} onChange={({ target }) => onIncludeClosed(target.checked)} />
          Include closed
        </label>
      </HoverTooltip>
      {select('sortBy', 'Order', ORDERS)}
      <SearchField
        label="Search description"
        placeholder="Search description…"
        className="w-54 max-md:-order-1 max-md:w-50 md:ml-auto"
        fieldClassName={filters.search ? 'is-filtering' : ''}
        text={filters.search}
        onChange={(search) => change({ search })}
      />
    </FilterBar>
  );
}

/** Also the chosen one while the list lacks it: a field without it would say that nothing is chosen. */
const withChosen = (options: Options, chosen: string, label: string): Options =>
  ['all', 'none', ...options.map(([value]) => value)].includes(chosen) ? options : [...options, [chosen, label]];
