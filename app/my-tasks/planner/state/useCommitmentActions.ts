import { useContext, useMemo } from 'react';
import { PLAN_NOT_SAVED } from '#components/planning/usePlanActions.ts';
import type { Unanswered } from '#core/api/createOnce.ts';
import { createCommitmentOnce } from '#core/commitments/createCommitmentOnce.ts';
import { changeCommitment, listCommitment, removeCommitment } from '#core/commitments/openCommitments.ts';
import { oncePerId } from '#core/lib/oncePerId.ts';
import { dayIn } from '#core/lib/time.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import { putOnDay } from '#core/planning/dayPlan.ts';
import { changePlan } from '#core/planning/planner.ts';
import { commitmentEntryId } from '#core/planning/resolvePlanItem.ts';
import type { Commitment } from '#core/records/planning.ts';
import { addCommitmentProgress, type CommitmentProgress, promoteCommitment } from '#core/services/commitments.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { changeRow } from '#core/store/lists.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

type CommitmentId = Commitment['id'];

export interface CommitmentActions {
  /** Writes a commitment down and puts it on a day. Says whether that worked. */
  readonly quickAdd: (day: string, text: string, sent: Unanswered<string>) => Promise<boolean>;
  /** For one that was just written: it goes on today's plan. */
  readonly commitmentCreated: (commitment: Commitment) => void;
  /** Takes over what was saved of one. */
  readonly commitmentChanged: (commitment: Commitment) => void;
  readonly finishCommitment: (id: CommitmentId) => Promise<void>;
  /** Notes what was done, and carries the rest forward. Says whether that worked. */
  readonly noteProgress: (id: CommitmentId, progress: CommitmentProgress) => Promise<boolean>;
  /** Makes a task of it and opens that. */
  readonly promoteCommitment: (id: CommitmentId) => Promise<void>;
  readonly deleteCommitment: (id: CommitmentId) => Promise<void>;
}

/** What the planner does with commitments. */
export function useCommitmentActions(fadeOut: <Result>(id: string, leave: () => Promise<Result>) => Promise<Result>) {
  const store = useContext(StoreContext)!;
  return useMemo(() => commitmentActions(store, fadeOut), [store, fadeOut]);
}

function commitmentActions(
  store: AppStore,
  fadeOut: <Result>(id: string, leave: () => Promise<Result>) => Promise<Result>,
): CommitmentActions {
  const once = oncePerId();
  const find = (id: CommitmentId) => store.now().openCommitments?.find((row) => row.id === id);
  const merge = (id: CommitmentId, changes: Partial<Commitment>) =>
    store.setItemFn('openCommitments', (rows) => rows && changeRow(rows, id, () => changes));

  /** What the server has of a commitment stands in the list first, so that its card shows at once. */
  const putOn = async (day: string, commitment: Commitment) => {
    listCommitment(store, commitment);
    const answer = await holdWindowFor(changePlan(store, putOnDay(commitmentEntryId(commitment.id), day)));
    if (answer && !answer.success) toastFailure({ ...answer, message: undefined }, PLAN_NOT_SAVED);
  };

  return {
    async quickAdd(day, text, sent) {
      const { answer } = await holdWindowFor(createCommitmentOnce(store, { description: text }, sent));
      if (answer.success) void putOn(day, answer.commitment);
      else toastFailure(answer, "Couldn't add that");
      return answer.success;
    },

    commitmentCreated: (commitment) => void putOn(dayIn(0), commitment),

    commitmentChanged: (commitment) => merge(commitment.id, commitment),

    async finishCommitment(id) {
      const due_date = find(id)?.due_date ?? null;
      const finish = () => changeCommitment(store, { id, due_date }, { status: 'done' });
      const answer = await once(id, () => holdWindowFor(fadeOut(`c_${id}`, finish)));
      if (answer && !answer.success) toastFailure(answer, 'Failed to mark commitment as done');
    },

    async noteProgress(id, progress) {
      const answer = await holdWindowFor(addCommitmentProgress(id, progress));
      if (!answer.success) {
        toastFailure(answer, "Couldn't log that progress");
        return false;
      }
      merge(id, answer.commitment);
      const { next_date } = progress;
      if (next_date) await putOn(next_date, answer.commitment);
      toastSuccess(next_date ? `Progress logged · carried to ${next_date}` : 'Progress logged');
      return true;
    },

    async promoteCommitment(id) {
      const answer = await once(id, () => holdWindowFor(promoteCommitment(id)));
      if (!answer) return;
      if (!answer.success) {
        toastFailure(answer, "Couldn't make that a task");
        return;
      }
      toastSuccess('Now a task as well.');
      merge(id, { task_id: answer.task.id });
      store.setItem('editTaskId', answer.task.id);
    },

    async deleteCommitment(id) {
      const answer = await holdWindowFor(removeCommitment(store, id));
      if (!answer.success) toastFailure(answer, "Couldn't delete that commitment");
    },
  };
}
