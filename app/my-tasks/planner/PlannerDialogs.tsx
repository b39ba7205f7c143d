import { CommitmentProgressDialog } from '#components/commitments/dialogs/CommitmentProgressDialog.tsx';
import { commitmentEntryId, commitmentTitle } from '#core/planning/resolvePlanItem.ts';
import { PlanBlockReminder } from './schedule/PlanBlockReminder.tsx';
import { usePlannerActions, usePlannerState } from './state/PlannerState.ts';

export interface OpenDialogs {
  /** Ids of the plan entries whose commitments are shown. */
  readonly shownId: string | undefined;
  readonly show: (entryId: string | undefined) => void;
  readonly progressId: string | undefined;
  readonly askForProgress: (entryId: string | undefined) => void;
}

/** What the planner asks and reminds of. */
export function PlannerDialogs({ progressId, askForProgress }: OpenDialogs) {
  const { today, planner, tasks, commitments } = usePlannerState();
  const { noteProgress, startTimer } = usePlannerActions();
  const progressed = commitments.find(({ id }) => commitmentEntryId(id) === progressId);
  return (
    <>
      <PlanBlockReminder
        blocks={planner?.blocks[today] ?? NONE}
        tasks={tasks}
        date={today}
        onStart={(request) => void startTimer(request)}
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

const NONE: readonly never[] = [];
