/*
 * Shows a month between two arrows and hands each choice to its owner as "YYYY-MM" text. It keeps
 * no state: the month comes back in as a prop. An emptied field chooses the current month.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react';
import { readDay } from '#core/lib/time.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { MonthInput } from '#ui/forms/MonthInput.tsx';

interface MonthPickerProps {
  /** "YYYY-MM" */
  readonly month: string;
  /** The latest that can be chosen. */
  readonly current: string;
  readonly onChoose: (month: string) => void;
}

/** A month, and the way to those beside it. */
export function MonthPicker({ month, current, onChoose }: MonthPickerProps) {
  // Comparing text is enough, since a four-digit year and a two-digit month sort as dates do:
  // "2026-09" < "2026-10".
  const isLatest = month >= current;
  // The first day exists in every month, so a step can't skip one; "2026-12" and 1 give "2027-01".
  const step = (by: number) => onChoose(readDay(`${month}-01`)!.add(by, 'month').format('YYYY-MM'));
  return (
    <span className="flex items-center gap-1">
      <IconButton Icon={ChevronLeft} size="md" label="Previous month" tip="" onClick={() => step(-1)} />
      <MonthInput
        size="sm"
        aria-label="Month"
        className="w-41 max-md:w-0 max-md:flex-1"
        value={month}
        max={current}
        onEnter={(entered) => onChoose(entered || current)}
      />
      <IconButton
        Icon={ChevronRight}
        size="md"
        label="Next month"
        tip=""
        aria-disabled={isLatest} // so that it keeps the focus
        onClick={() => !isLatest && step(1)}
      />
    </span>
  );
}
