/*
 * Offers all months or a single one in a labelled select, and hands the choice on as a number.
 */
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { MONTHS } from './describeChoice.ts';

interface MonthFilterProps {
  /** 1 to 12, or 0 for all. */
  readonly month: number;
  readonly onChange: (month: number) => void;
}

/**
 * The value of an option is its place in the list: "All Months" stands in front as 0, so March is
 * 3.
 */
export function MonthFilter({ month, onChange }: MonthFilterProps) {
  return (
    <label className="flex flex-none items-center gap-2 text-12 text-ink-2">
      <span className="max-md:sr-only">Month:</span>
      <SelectInput
        size="sm"
        className={`w-auto ${month ? 'is-filtering' : ''}`}
        value={month}
        onChange={({ target }) => onChange(Number(target.value))}
      >
        {['All Months', ...MONTHS].map((name, number) => (
          <option key={name} value={number}>
            {name}
          </option>
        ))}
      </SelectInput>
    </label>
  );
}
