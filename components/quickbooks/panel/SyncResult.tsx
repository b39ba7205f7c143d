import { Fragment } from 'react';
import type { SyncPhase } from '#core/records/accounting.ts';
import type { SyncPhases } from './tellSync.ts';

/** What the last sync did with each kind of record. */
export function SyncResult({ phases }: { readonly phases: SyncPhases }) {
  return (
    <div className="mt-2 rounded-control bg-canvas px-3.5 py-2.5 leading-5 text-ink">
      <strong className="font-semibold">Last sync result</strong>
      <dl className="mt-0.5 grid grid-cols-[auto_minmax(0,1fr)] gap-x-4">
        {Object.entries(phases).map(([name, phase]) => (
          <Fragment key={name}>
            <dt className="text-ink-2">{name.charAt(0).toUpperCase() + name.slice(1)}:</dt>
            <dd className="wrap-anywhere">{phase && <PhaseResult phase={phase} />}</dd>
          </Fragment>
        ))}
      </dl>
    </div>
  );
}

function PhaseResult({ phase }: { readonly phase: SyncPhase }) {
  const { created = 0, linked = 0, error } = phase;
  const { skipped_no_customer = 0, skipped_no_invoice = 0, skipped_same_number = 0 } = phase;
  if (error) return <span className="text-danger-ink">error — {error}</span>;
  if (![created, linked, skipped_no_customer, skipped_no_invoice, skipped_same_number].some((count) => count > 0)) {
    return <span className="text-ink-3">nothing new.</span>;
  }
  return (
    <>
      {created > 0 && `${created} created. `}
      {linked > 0 && `${linked} linked. `}
      {skipped_no_customer > 0 && (
        <span className="text-warning-ink">{skipped_no_customer} skipped (customer not imported). </span>
      )}
      {skipped_no_invoice > 0 && (
        <span className="text-warning-ink">{skipped_no_invoice} skipped (invoice not imported). </span>
      )}
      {skipped_same_number > 0 && (
        <span className="text-warning-ink">{skipped_same_number} skipped (another invoice here has the number). </span>
      )}
    </>
  );
}
