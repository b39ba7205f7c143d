/*
 * Renders one repository that a checkout failed in, with a hint and the buttons that suit its
 * error. The error text alone picks the icon and hint, and together with `isSkippable` it decides
 * which actions are offered. A button calls the repair method of the same name with the
 * repository, and the shared `running` value locks the buttons meanwhile.
 */
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import type { RepositoryState } from './repositoryStates.ts';
import type { useCheckoutRepair } from './useCheckoutRepair.ts';

/** By a part of the error; the first that fits. */
const CAUSES = [
  ['Uncommitted changes', '📝', 'Commit, stash, or force checkout to continue'],
  ['Directory not found', '📁', 'Check if the repository path exists and is correct'],
  ['permission', '🔒', 'Check file permissions and try again'],
  ['', '❌', 'Review the error and try again'],
] as const;

type Repair = ReturnType<typeof useCheckoutRepair>;
/**
 * Each of these has to be a method of the repair hook too, since `repair[action](repo)` looks it
 * up by name; `Pick<Repair, Action>` makes the compiler check that.
 */
type Action = 'retry' | 'stash' | 'force' | 'skip';

/**
 * The buttons appear in this order.
 */
const ACTIONS: readonly {
  readonly action: Action;
  readonly label: string;
  readonly tooltip: string;
  readonly style: string;
  /** Only where changed files are in the way. */
  readonly isForChanges?: true;
}[] = [
  {
    action: 'retry',
    label: 'Retry',
    tooltip: 'Retry the git operation for this repository',
    style: 'btn-secondary',
  },
  {
    action: 'stash',
    label: 'Stash & Retry',
    tooltip: 'Stash uncommitted changes and retry',
    style: 'btn-secondary',
    isForChanges: true,
  },
  {
    action: 'force',
    label: 'Force Checkout',
    tooltip: 'Force checkout (discard changes - cannot be undone!)',
    style: 'btn-secondary text-danger-ink',
    isForChanges: true,
  },
  {
    action: 'skip',
    label: 'Skip This Repo',
    tooltip: 'Mark this repository as resolved without taking action',
    style: 'btn-ghost',
  },
];

interface RepositoryToResolveProps extends RepositoryState {
  readonly running: Repair['running'];
  readonly repair: Pick<Repair, Action>;
  /** Whether what follows may begin though this one is on another branch. */
  readonly isSkippable: boolean | undefined;
}

/** A repository that is not on the wanted branch: why, and what can be done. */
export function RepositoryToResolve({
  repo,
  message,
  error = '',
  running,
  repair,
  isSkippable,
}: RepositoryToResolveProps) {
  // The last cause has an empty part, which every string includes, so `find` can't come back empty
  // and the `!` holds. It has to stay last, or it would hide the causes after it. A missing error
  // is '' and ends there too.
  const [, icon, hint] = CAUSES.find(([part]) => error.includes(part))!;
  const isChanged = error.includes('Uncommitted changes');
  // Uncommitted changes with `isSkippable` set offer all four actions, and without it all but
  // skip. Another error that can't be skipped leaves Retry alone.
  const offered = ACTIONS.filter(
    ({ action, isForChanges }) => (isChanged || !isForChanges) && (isSkippable || action !== 'skip'),
  );
  // The spinner shows only at the repository being worked on, but `running` disables the buttons
  // of the others as well, so that no two repairs overlap.
  return (
    <li className="rounded-card border border-line px-4 py-3">
      <div className="flex flex-wrap items-center gap-2">
        <span className="flex min-w-0 items-baseline gap-2">
          <span aria-hidden="true">{icon}</span>
          <h4 className="text-14 font-medium">{repo}</h4>
        </span>
        <span className="tlm-badge badge-warning">NEEDS RESOLUTION</span>
        {running?.repo === repo && (
          <span role="status" className="flex items-center gap-1 text-12 text-ink-2">
            <Spinner /> Processing...
          </span>
        )}
      </div>
      <p className="mt-2 whitespace-pre-line">{withoutDirectionMarks(message)}</p>
      <p className="mt-1 text-12 text-ink-2">💡 {hint}</p>
      <div className="mt-3 flex flex-wrap gap-2">
        {offered.map(({ action, label, tooltip, style }) => (
          <HoverTooltip key={action} text={tooltip}>
            <button
              type="button"
              className={`tlm-btn btn-sm ${style}`}
              disabled={running !== undefined}
              onClick={() => void repair[action](repo)}
            >
              {label}
            </button>
          </HoverTooltip>
        ))}
      </div>
    </li>
  );
}
