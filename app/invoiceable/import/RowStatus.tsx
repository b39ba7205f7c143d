import { CircleCheck, TriangleAlert } from 'lucide-react';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { findProblems } from './findProblems.ts';
import { findUnclear } from './findUnclear.ts';
import type { ImportRow } from './importRow.ts';

interface RowStatusProps {
  readonly row: ImportRow;
  /** Its number in the file. */
  readonly number: number;
  /** The company has such time already. */
  readonly isPresent: boolean;
  readonly onWantAgain: (isWanted: boolean) => void;
}

/** Whether a row will be imported, and what is missing or unclear. What is there already can be chosen all the same. */
export function RowStatus({ row, number, isPresent, onWantAgain }: RowStatusProps) {
  if (isPresent) {
    const text = ['Already there', ...findUnclear(row)].join(', ');
    return (
      <label title={text} className="flex items-center gap-1.5 text-ink-2">
        <Checkbox
          name="isWantedAgain"
          aria-label={`Already there: import row ${number} all the same`}
          checked={row.isWantedAgain}
          onChange={({ target }) => onWantAgain(target.checked)}
        />
        <span className="line-clamp-2 whitespace-normal">{text}</span>
      </label>
    );
  }
  const problems = findProblems(row);
  const text = [...problems, ...findUnclear(row)].join(', ') || 'OK';
  const Icon = text === 'OK' ? CircleCheck : TriangleAlert;
  const color = problems.length > 0 ? 'text-danger-ink' : text === 'OK' ? 'text-success-ink' : 'text-warning-ink';
  return (
    <span title={text} className={`flex items-center gap-1.5 ${color}`}>
      <Icon className="tlm-i tlm-i-14 flex-none" />
      <span className="line-clamp-2 whitespace-normal">{text}</span>
    </span>
  );
}
