/*
 * Holds the planner's dialogs on commitments and, for those who track time, the reminder of
 * today's blocks. Which dialog is open is decided by the parent, by entry id; here the ids are
 * looked up among the loaded commitments, and what the dialogs report is passed on to the
 * planner's actions.
 */
import { useMemo } from 'react';
import { CommitmentDialog } from '#components/commitments/dialogs/CommitmentDialog.tsx';
import { CommitmentProgressDialog } from '#components/commitments/dialogs/CommitmentProgressDialog.tsx';
import { commitmentEntryId, commitmentTitle } from '#core/planning/resolvePlanItem.ts';
import { useTracksTime } from '#core/timers/useTracksTime.ts';
import { PlanBlockReminder } from './schedule/PlanBlockReminder.tsx';
import { useDayBlocks } from './schedule/useDayBlocks.ts';
import { usePlannerActions, usePlannerState } from './state/PlannerState.ts';

interface OpenDialogs {
  /** Ids of the plan entries whose commitments are shown. */
  readonly shownId: string | undefined;
  /**
   * Called with undefined to close, as is `askForProgress`.
   */
  readonly show: (entryId: string | undefined) => void;
  readonly progressId: string | undefined;
  readonly askForProgress: (entryId: string | undefined) => void;
}

/** What the planner asks and reminds of. */
export function PlannerDialogs({ shownId, show, progressId, askForProgress }: OpenDialogs) {
  const { today, tasks, waitingTasks, commitments } = usePlannerState();
  const { noteProgress, finishCommitment, startTimer } = usePlannerActions();
  const tracksTime = useTracksTime();
  const blocks = useDayBlocks(today);
  // A block may belong to a colleague's task that waits for the person, so the reminder needs both
  // lists to find it.
  const plannable = useMemo(() => [...tasks, ...waitingTasks], [tasks, waitingTasks]);
  // The ids are those of plan entries, such as 'commitment_9', not the commitment's own 9. A
  // commitment that leaves the list is no longer found.
  const find = (entryId: string | undefined) => commitments.find(({ id }) => commitmentEntryId(id) === entryId);
  const [shown, progressed] = [find(shownId), find(progressId)];
  const close = () => show(undefined);
  return (
    <>
      {tracksTime && (
        <PlanBlockReminder
          blocks={blocks}
          tasks={plannable}
          date={today}
          onStart={(request) => void startTimer(request)}
        />
      )}
      <CommitmentDialog
        commitment={shown}
        onClose={close}
        onUpdated={close}
        onDone={(id) => {
          // Closes first, without waiting for the server; `finishCommitment` goes on after the
          // dialog is gone.
          close();
          void finishCommitment(id);
        }}
      />
      <CommitmentProgressDialog
        isOpen={progressed !== undefined}
        title={progressed && commitmentTitle(progressed)}
        onClose={() => askForProgress(undefined)}
        onSubmit={async (progress) => progressed && noteProgress(progressed.id, progress)}
      />
    </>
  );
}
