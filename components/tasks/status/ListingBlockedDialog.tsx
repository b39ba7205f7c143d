import { TriangleAlert } from 'lucide-react';
import { useRef, useState } from 'react';
import type { ListingBlocker } from '#core/records/taskForm.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { openDialog } from '#ui/dialogs/openDialog.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

type Apply = NonNullable<NonNullable<ListingBlocker['resolution']>['apply']>;

/** How an attempt to list the task ended, and what stood in its way if the server said that. */
type Attempt = Promise<{ readonly success: boolean; readonly blockers?: readonly ListingBlocker[] }>;

interface ListingBlockedDialogProps {
  readonly blockers: readonly ListingBlocker[];
  /** Tries again with the fields that settle the one reason. */
  readonly onResolve: (apply: Apply) => Attempt;
  /** Lists the task in spite of the reasons. */
  readonly onForce: () => Attempt;
  /** None where the task is in view already. */
  readonly onOpenTask: (() => void) | undefined;
  readonly onClose: () => void;
}

/** Why a task cannot be offered on the job board yet, and the ways on. It stays until the task is listed. */
export function ListingBlockedDialog(props: ListingBlockedDialogProps) {
  const { onResolve, onForce, onOpenTask, onClose } = props;
  const [blockers, setBlockers] = useState(props.blockers);
  const [running, setRunning] = useState<'resolve' | 'force'>();
  const isLocked = useRef(false); // at once, while the buttons are still to be drawn so
  const isBusy = running !== undefined;
  const resolution = blockers.length === 1 ? blockers[0]!.resolution : undefined;

  const run = async (button: 'resolve' | 'force', attempt: () => Attempt) => {
    if (isLocked.current) return;
    isLocked.current = true;
    setRunning(button);
    try {
      const answer = await attempt();
      if (answer.success) return onClose();
      if (answer.blockers) setBlockers(answer.blockers);
    } finally {
      isLocked.current = false;
      setRunning(undefined);
    }
  };
  const open = () => {
    onOpenTask?.();
    onClose();
  };

  return (
    <Dialog
      name="Listing blocked"
      onClose={onClose}
      isBusy={isBusy}
      className="mt-[15dvh] max-h-[80dvh] w-[460px] max-w-[90vw]"
      backdrop="flex items-start justify-center bg-backdrop"
    >
      <DialogHead
        title="Listing blocked"
        icon={<TriangleAlert className="tlm-i text-warning-ink" />}
        isBusy={isBusy}
        onClose={onClose}
      />
      <ul aria-live="polite" className="tlm-scrollbar flex flex-col gap-2 overflow-y-auto px-6 py-4">
        {blockers.map(({ type, message }) => (
          <li key={type} className="flex gap-2 wrap-anywhere">
            <i aria-hidden className="tlm-dot mt-1.5 flex-none text-warning" />
            {message}
          </li>
        ))}
      </ul>
      <div className="tlm-dialog-foot">
        <button type="button" className="tlm-btn btn-ghost" disabled={isBusy} onClick={onClose}>
          Cancel
        </button>
        <button
          type="button"
          className="tlm-btn btn-primary max-w-full"
          disabled={isBusy}
          aria-busy={running === 'resolve'}
          onClick={resolution ? () => run('resolve', () => onResolve(resolution.apply ?? {})) : open}
        >
          {running === 'resolve' && <Spinner size="sm" />}
          <span className="truncate">
            {resolution?.label ?? (onOpenTask ? 'Open task to resolve' : 'Back to the task')}
          </span>
        </button>
        <HoverTooltip text="Skip the gate and list anyway">
          <button
            type="button"
            className="tlm-btn btn-secondary"
            disabled={isBusy}
            aria-busy={running === 'force'}
            onClick={() => run('force', onForce)}
          >
            {running === 'force' && <Spinner size="sm" />}
            List anyway
          </button>
        </HoverTooltip>
      </div>
    </Dialog>
  );
}

interface BlockedListing extends Pick<ListingBlockedDialogProps, 'blockers' | 'onOpenTask'> {
  readonly list: (more: Apply & { readonly force_available?: true }) => Attempt;
}

/** Shows why a task cannot be listed. Resolves to whether it is listed when the person is done. */
export async function settleListing({ list, ...shown }: BlockedListing): Promise<boolean> {
  let isListed = false;
  let applied: Apply = {}; // what settled one reason is not stored while another stands in the way
  const tryAgain = async (apply: Apply, force?: { readonly force_available: true }) => {
    applied = { ...applied, ...apply };
    const answer = await list({ ...applied, ...force });
    isListed = answer.success;
    return answer;
  };
  await openDialog((close) => (
    <ListingBlockedDialog
      {...shown}
      onResolve={tryAgain}
      onForce={() => tryAgain({}, { force_available: true })}
      onClose={close}
    />
  ));
  return isListed;
}
