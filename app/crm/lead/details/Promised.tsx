/*
 * Looks up the steps of the lead's current sequence and shows what promiseOf makes of them, or
 * nothing where that is undefined.
 */
import type { Cadence, DueStep, Lead } from '#core/records/lead.ts';
import { promiseOf } from './promiseOf.ts';

interface PromisedProps {
  readonly lead: Lead;
  readonly sequences: readonly Cadence[];
  readonly next: DueStep | undefined;
}

/** What somebody has promised the lead, unless its sequence says the same. */
export function Promised({ lead, sequences, next }: PromisedProps) {
  // A lead whose sequence isn't found has no steps here; only the label of `next` can then hide a
  // promise.
  const steps = sequences.find(({ id }) => id === lead.cadence_id)?.steps ?? [];
  const promise = promiseOf(lead, steps, next);
  return (
    promise && (
      <p className="mb-4 flex gap-2 rounded-control bg-canvas px-3 py-2.5">
        <span className="font-medium text-ink-3">Promised</span>
        <span className="min-w-0 overflow-clip wrap-anywhere">{promise}</span>
      </p>
    )
  );
}
