import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { useToday } from '#ui/hooks/useToday.ts';
import { recentMonths } from './recentMonths.ts';

interface FinanceMonthPickerProps {
  /** "YYYY-MM"; empty for the present month. */
  readonly value: string;
  readonly onChange: (month: string) => void;
  readonly disabled?: boolean;
  /** As of `SelectInput`. */
  readonly savesAtOnce?: boolean;
  /** Of the select, for who doesn't see the word before it. */
  readonly label: string;
}

/** This month, and the three before it. */
export function FinanceMonthPicker({ value, onChange, disabled, savesAtOnce, label }: FinanceMonthPickerProps) {
  useToday(); // the present month ends while the page is open, and a wrong clock is put right
  const months = recentMonths(value);
  return (
    <SelectInput
      size="sm"
      className="w-auto max-md:flex-1"
      aria-label={label}
      value={value || months[0]?.value}
      disabled={disabled}
      savesAtOnce={savesAtOnce}
      onChange={({ target }) => onChange(target.value)}
    >
      {months.map((month) => (
        <option key={month.value} value={month.value}>
          {month.label}
        </option>
      ))}
    </SelectInput>
  );
}
