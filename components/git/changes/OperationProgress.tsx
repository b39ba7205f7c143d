/*
 * Draws the steps it is given as a list with a running count, and adds a summary once the work is
 * over. The status of a step picks its mark and feeds the counts. No state is kept here, so
 * progress shows only when the caller passes new steps.
 */
import { Check, X } from 'lucide-react';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import type { FileStep } from './fileSteps.ts';

/**
 * Looked up by a step's status, so a new status needs an entry here as well.
 */
const MARKS = {
  pending: <Spinner size="sm" />,
  success: <Check className="tlm-i tlm-i-14 text-success-ink" aria-label="Succeeded" />,
  error: <X className="tlm-i tlm-i-14 text-danger-ink" aria-label="Failed" />,
} as const;

interface OperationProgressProps {
  readonly steps: readonly FileStep[];
  /**
   * While true the summary is held back, as its numbers can still change.
   */
  readonly isBusy: boolean;
}

/** How discarding and stashing goes, file by file. */
export function OperationProgress({ steps, isBusy }: OperationProgressProps) {
  // The heading counts successes alone: of 5 steps with 3 succeeded, 1 failed and 1 pending it
  // reads 3 / 5, and the failure is counted only in the summary.
  const count = (status: FileStep['status']) => steps.filter((step) => step.status === status).length;
  return (
    <section aria-label="Operation Progress" className="border-t border-line pt-3">
      <div className="mb-1 flex items-baseline justify-between gap-2">
        <h3 className="font-semibold">Operation Progress</h3>
        <span className="text-12 text-ink-3">
          {count('success')} / {steps.length} completed
        </span>
      </div>
      <LongList label="Operations" items={steps} rowHeight={44} maxHeight={220}>
        {(step) => <Step step={step} />}
      </LongList>
      {!isBusy && (
        <p className="mt-2 flex gap-3 text-12">
          <span className="font-medium">Summary:</span>
          <span className="text-success-ink">✓ {count('success')} succeeded</span>
          <span className={count('error') > 0 ? 'text-danger-ink' : 'text-ink-3'}>✗ {count('error')} failed</span>
        </p>
      )}
    </section>
  );
}

/**
 * File and message stay in the rest object, so that their cleaned forms can take these names
 * below. Both lines of a row are cut and not wrapped, because the list gives each row a fixed
 * height of 44.
 */
function Step({ step: { repository, action, status, at, ...step } }: { readonly step: FileStep }) {
  // The cleaned text serves the line and its title alike, so the tooltip of a cut name matches
  // what the row shows.
  const file = withoutDirectionMarks(step.file);
  const message = withoutDirectionMarks(step.message);
  return (
    <div className="flex h-full items-center gap-2 text-12">
      <span className="grid w-4 shrink-0 place-items-center">{MARKS[status]}</span>
      <div className="min-w-0 flex-1">
        <p className="flex gap-2">
          <span className="min-w-0 truncate" title={file}>
            {repository}: {file}
          </span>
          <span className="ml-auto shrink-0 text-ink-3">{action}</span>
          <span className="shrink-0 text-ink-3">{at}</span>
        </p>
        <p className={`truncate ${status === 'error' ? 'text-danger-ink' : 'text-ink-3'}`} title={message}>
          {message}
        </p>
      </div>
    </div>
  );
}
