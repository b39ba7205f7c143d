/*
 * Shows a dialog for a checkout that failed in some repositories and reports how it ended. The
 * repair hook holds the state of each repository and does the git work; the dialog splits these
 * states into open and settled ones and offers Proceed once none is open. An ending is handed over
 * through `onEnd` just before the dialog closes, so closing it in another way yields undefined.
 */
import { TriangleAlert } from 'lucide-react';
import type { RepositoryEntry } from '#core/desktop/git.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { openDialog } from '#ui/dialogs/openDialog.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import { ConfiguredRepositories } from '../ConfiguredRepositories.tsx';
import { RepositoryToResolve } from './RepositoryToResolve.tsx';
import { type FailedCheckout, useCheckoutRepair } from './useCheckoutRepair.ts';

interface GitError extends FailedCheckout {
  /** Those of the project. */
  readonly repositories: readonly RepositoryEntry[];
  /** Whether a timer's start has led here: it goes on in any case. */
  readonly isTimerRunning: boolean;
}

/** Some repositories were skipped when it is 'resolved'. Nothing when the person leaves it at that. */
type Ending = 'checked out' | 'resolved' | 'git skipped' | undefined;

/** Lets the person resolve what stands in the way of a checkout, until `signal` closes the dialog. */
export async function resolveGitError(error: GitError, signal: AbortSignal): Promise<Ending> {
  // Stays undefined on Cancel and on an abort, since both call `close` without `onEnd`.
  let ending: Ending;
  await openDialog((close) => {
    signal.addEventListener('abort', close);
    return <GitErrorModalV2 {...error} onEnd={(chosen) => (ending = chosen)} close={close} />;
  });
  return ending;
}

interface GitErrorModalProps extends GitError {
  readonly onEnd: (ending: Ending) => void;
  readonly close: () => void;
}

/**
 * What is left in `checkout` after the dialog's own props are taken out is the failed checkout
 * that the hook works on.
 */
function GitErrorModalV2({ repositories, isTimerRunning, onEnd, close, ...checkout }: GitErrorModalProps) {
  const repair = useCheckoutRepair(checkout);
  const { failure, states, running } = repair;
  const unresolved = states.filter(({ state }) => state === 'failed');
  // A 'clean' repository counts as resolved here though it is not on the branch yet: with one
  // 'failed' and one 'clean', the progress reads 1 of 2. `proceed` makes up for the difference.
  const resolved = states.filter(({ state }) => state !== 'failed');
  // One repair at a time: while any repository is being worked on, the buttons of the whole dialog
  // are disabled.
  const isBusy = running !== undefined;

  // The ending has to be stored before `close`, because `resolveGitError` returns it once the
  // dialog is done.
  const end = (ending: Ending) => {
    onEnd(ending);
    close();
  };
  const proceed = async () => {
    // 'clean' means that the checkout is still to be tried, so a single one of them, or an empty
    // list, leads to a retry without a repository name. If all are on the branch or skipped, the
    // states are used as they stand.
    const isTried = states.length > 0 && states.every(({ state }) => state !== 'clean');
    const now = isTried ? states : await repair.retry();
    // Judged by what the retry returned, since `states` still holds the values of this render. If
    // one is still open, the dialog stays and the person goes on from there.
    if (now.some(({ state }) => state === 'failed' || state === 'clean')) return;
    // With site and api both 'on branch' the ending is 'checked out'; if api was skipped instead,
    // it is 'resolved'.
    end(now.every(({ state }) => state === 'on branch') ? 'checked out' : 'resolved');
  };

  // Proceed gets its focus ref only while nothing runs, because a disabled button can't take the
  // focus; React calls the ref again when the work ends. Without a timer, a repository can be
  // skipped only if its directory is missing, as nothing else may follow on the wrong branch.
  return (
    <Dialog name={failure.title} isBusy={isBusy} onClose={close} className="w-[640px]">
      <DialogHead
        title={failure.title}
        icon={<TriangleAlert className="tlm-i text-warning-ink" />}
        isBusy={isBusy}
        onClose={close}
      />
      <div className="tlm-scrollbar flex flex-col gap-4 overflow-y-auto px-6 py-4 wrap-anywhere">
        {unresolved.length > 0 && <p className="text-ink-2">{failure.description}</p>}
        {isTimerRunning && <p>The timer is running, whatever you choose here.</p>}
        <p>
          Target Branch: <span className="font-medium">{checkout.branch}</span>
        </p>
        {repositories.length > 0 && <ConfiguredRepositories repositories={repositories} />}
        <Progress resolved={resolved.length} all={states.length} />
        {unresolved.length > 0 && (
          <section>
            <h3 className="mb-2 text-14 font-semibold">Repositories Requiring Resolution ({unresolved.length})</h3>
            <ul className="flex flex-col gap-2">
              {unresolved.map((repository) => (
                <RepositoryToResolve
                  key={repository.repo}
                  {...repository}
                  running={running}
                  repair={repair}
                  isSkippable={isTimerRunning || repository.error?.includes('Directory not found')}
                />
              ))}
            </ul>
          </section>
        )}
        {resolved.length > 0 && (
          <section>
            <h3 className="mb-2 text-14 font-semibold">Resolved Repositories ({resolved.length})</h3>
            <ul className="grid grid-cols-2 gap-x-4 gap-y-1">
              {resolved.map(({ repo }) => (
                <li key={repo}>
                  <span className="text-success-ink">✓</span> {repo}
                </li>
              ))}
            </ul>
          </section>
        )}
      </div>
      <div className="tlm-dialog-foot">
        <HoverTooltip text="Cancel the operation">
          <button type="button" className="tlm-btn btn-secondary" disabled={isBusy} onClick={close}>
            Cancel
          </button>
        </HoverTooltip>
        {isTimerRunning && (
          <HoverTooltip text="Skip all git operations and start timer anyway">
            <button
              type="button"
              className="tlm-btn btn-secondary"
              disabled={isBusy}
              onClick={() => end('git skipped')}
            >
              Skip Git & Start Timer
            </button>
          </HoverTooltip>
        )}
        {unresolved.length === 0 && (
          <HoverTooltip text="All repositories resolved - proceed with operation">
            <button
              ref={isBusy ? undefined : takeFocus}
              type="button"
              className="tlm-btn btn-primary"
              disabled={isBusy}
              onClick={() => void proceed()}
            >
              {isBusy && <Spinner />} Proceed
            </button>
          </HoverTooltip>
        )}
      </div>
    </Dialog>
  );
}

/**
 * The width is guarded against dividing by zero: with `all` at 0 it is "0%" instead of "NaN%", and
 * 1 of 4 gives "25%".
 */
function Progress({ resolved, all }: { readonly resolved: number; readonly all: number }) {
  return (
    <section>
      <p className="flex justify-between gap-4">
        <span className="font-medium">Overall Progress</span>
        <span role="status" className="text-ink-2">
          {resolved} of {all} repos resolved
        </span>
      </p>
      <div className="tlm-meter mt-2">
        <i style={{ width: `${all && (100 * resolved) / all}%` }} />
      </div>
      {resolved === all && <p className="mt-2 text-success-ink">All repositories resolved!</p>}
    </section>
  );
}
