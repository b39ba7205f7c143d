import { CircleCheck, TriangleAlert } from 'lucide-react';
import { findProblems } from './findProblems.ts';
import { findUnclear } from './findUnclear.ts';
import type { ImportRow } from './importRow.ts';

/** Whether a row will be imported, and what is missing or unclear. */
export function RowStatus({ row }: { readonly row: ImportRow }) {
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
