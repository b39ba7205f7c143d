import type { CategoryOptions } from './useExpenseCategories.ts';

/** The value of the entry that asks for a new name. */
export const ASK_FOR_NAME = '__new__';

/** What a list of categories offers, to be drawn inside of it. */
export function CategoryOptionList({ options: { mine, fromQb } }: { readonly options: CategoryOptions }) {
  const drawn = ({ value, label }: CategoryOptions['mine'][number]) => (
    <option key={value} value={value}>
      {label}
    </option>
  );
  return (
    <>
      <optgroup label="My categories">
        {mine.map(drawn)}
        <option value={ASK_FOR_NAME}>+ New category…</option>
      </optgroup>
      {fromQb.length > 0 && <optgroup label="From QuickBooks">{fromQb.map(drawn)}</optgroup>}
    </>
  );
}
