/*
 * Draws a vault run: a progress bar while it goes on, then the totals by outcome and a folded list
 * with the message for each project. Totals and list take their looks from one table, whose order
 * is also that of the totals. Nothing is kept here; the run passed in decides what shows.
 */
import { CircleCheck, CircleX, KeyRound, type LucideIcon, Users } from 'lucide-react';
import type { Outcome, VaultRun } from './vaultRun.ts';

/**
 * Needs an entry for each Outcome. The list of projects looks its kind up with a non-null
 * assertion, so a kind without an entry would pass the type check and throw once a result has it.
 */
const OUTCOMES: readonly {
  readonly kind: Outcome;
  readonly text: string;
  readonly icon: LucideIcon;
  readonly look: string;
  /** Of the line of a project. */
  readonly lineLook: string;
  /** Not said while there is none. */
  readonly isRare?: true;
}[] = [
  {
    kind: 'success',
    text: 'initialized',
    icon: CircleCheck,
    look: 'text-success-ink',
    lineLook: 'text-success-ink',
  },
  {
    kind: 'already_initialized',
    text: 'already had access',
    icon: KeyRound,
    look: 'text-primary-ink',
    lineLook: 'text-ink-3',
  },
  {
    kind: 'needs_access',
    text: 'need team access',
    icon: Users,
    look: 'text-warning-ink',
    lineLook: 'text-warning-ink',
    isRare: true,
  },
  { kind: 'failed', text: 'failed', icon: CircleX, look: 'text-danger-ink', lineLook: 'text-danger-ink', isRare: true },
];

/** What has become of each vault, or how far that is. */
export function VaultResults({ run: { isOver, total, results } }: { readonly run: VaultRun }) {
  // Until the vaults are fetched there is no total, and the expression gives false, which React
  // draws as nothing.
  if (!isOver) return total !== undefined && <Progress done={results.length} total={total} />;
  return (
    <section aria-label="Initialization Results" className="rounded-control bg-canvas px-4 py-3">
      <h3 className="font-semibold">Initialization Results</h3>
      <p className="my-1.5 flex flex-wrap gap-x-5 gap-y-1">
        {OUTCOMES.map(({ kind, text, icon: Icon, look, isRare }) => {
          const count = results.filter((result) => result.kind === kind).length;
          // The other kinds are told even at zero: three failures alone read "0 initialized", "0
          // already had access", "3 failed".
          if (isRare && count === 0) return null;
          return (
            <span key={kind} className={`inline-flex items-center gap-1.5 ${look}`}>
              <Icon className="tlm-i tlm-i-14" />
              {count} {text}
            </span>
          );
        })}
      </p>
      <details>
        <summary className="cursor-pointer text-12 font-medium">View Details ({results.length} projects)</summary>
        <ul className="tlm-scrollbar mt-1 max-h-45 overflow-y-auto text-12">
          {results.map(({ project_id, project_name, kind, message }) => (
            <li key={project_id} className="flex justify-between gap-x-4 py-1 max-md:flex-col">
              <span className="min-w-0 wrap-anywhere">{project_name}</span>
              <span className={`md:text-right ${OUTCOMES.find((outcome) => outcome.kind === kind)!.lineLook}`}>
                {message}
              </span>
            </li>
          ))}
        </ul>
      </details>
    </section>
  );
}

/**
 * Divides by total, so that must be above zero; vaultRun first tells a total along with its first
 * result. With 3 of 8 done the bar is 37.5% wide.
 */
function Progress({ done, total }: { readonly done: number; readonly total: number }) {
  return (
    <div className="flex items-center gap-3 text-12 text-ink-3">
      <div
        role="progressbar"
        aria-label="Initializing Vaults"
        aria-valuemax={total}
        aria-valuenow={done}
        className="tlm-meter flex-1"
      >
        <i className="bg-primary" style={{ width: `${(100 * done) / total}%` }} />
      </div>
      <span className="tlm-num">
        {done} of {total}
      </span>
    </div>
  );
}
