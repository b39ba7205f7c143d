import { useContext, useMemo } from 'react';
import { deleteWithUndo } from '#components/commitments/deleteWithUndo.ts';
import { promoteToTask } from '#components/commitments/promoteToTask.ts';
import type { PlanActions } from '#components/planning/usePlanActions.ts';
import type { Unanswered } from '#core/api/createOnce.ts';
import { createCommitmentOnce } from '#core/commitments/createCommitmentOnce.ts';
import { changeCommitment, listCommitment } from '#core/commitments/openCommitments.ts';
import { oncePerId } from '#core/lib/oncePerId.ts';
import { dayIn } from '#core/lib/time.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import { commitmentEntryId } from '#core/planning/resolvePlanItem.ts';
import type { Commitment } from '#core/records/planning.ts';
import { addCommitmentProgress, type CommitmentProgress } from '#core/services/commitments.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { changeRow } from '#core/store/lists.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import type { useFading } from '../../useFading.ts';

type CommitmentId = Commitment['id'];
type FadeOut = ReturnType<typeof useFading>[1];

export interface CommitmentActions {
  /** Writes a commitment down and puts it on a day. Says whether that worked. */
  readonly quickAdd: (day: string, text: string, sent: Unanswered<string>) => Promise<boolean>;
  /** For one that was just written: it goes on today's plan. */
  readonly commitmentCreated: (commitment: Commitment) => void;
  readonly finishCommitment: (id: CommitmentId) => Promise<void>;
  /** Notes what was done, and carries the rest forward. Says whether that worked. */
  readonly noteProgress: (id: CommitmentId, progress: CommitmentProgress) => Promise<boolean>;
  /** Makes a task of it and opens that. */
  readonly promoteCommitment: (id: CommitmentId) => Promise<void>;
  readonly deleteCommitment: (id: CommitmentId) => Promise<void>;
}

/** What the planner does with commitments. */
export function useCommitmentActions({ move }: PlanActions, fadeOut: FadeOut): CommitmentActions {
  const store = useContext(StoreContext)!;
  return useMemo(() => commitmentActions(store, move, fadeOut), [store, move, fadeOut]);
}

function commitmentActions(store: AppStore, move: PlanActions['move'], fadeOut: FadeOut): CommitmentActions {
  const once = oncePerId();
  const putOn = (day: string, id: CommitmentId) => move(commitmentEntryId(id), undefined, day);

  return {
    async quickAdd(day, text, sent) {
      const { answer } = await holdWindowFor(createCommitmentOnce(store, { description: text }, sent));
      if (!answer.success) {
        toastFailure(answer, "Couldn't add that");
        return false;
      }
      listCommitment(store, answer.commitment);
      void putOn(day, answer.commitment.id);
      return true;
    },

    commitmentCreated: ({ id }) => void putOn(dayIn(0), id),

    async finishCommitment(id) {
      const finish = () => changeCommitment(store, id, { status: 'done' });
      const answer = await once(id, () => holdWindowFor(fadeOut(`c_${id}`, finish)));
      if (answer && !answer.success) toastFailure(answer, 'Failed to mark commitment as done');
    },

    async noteProgress(id, progress) {
      const answer = await holdWindowFor(addCommitmentProgress(id, progress));
      if (!answer.success) {
        toastFailure(answer, "Couldn't log that progress");
        return false;
      }
      store.setItemFn('openCommitments', (rows) => rows && changeRow(rows, id, () => answer.commitment));
      const { next_date } = progress;
      if (next_date) await putOn(next_date, id);
      toastSuccess(next_date ? `Progress logged · carried to ${next_date}` : 'Progress logged');
      return true;
    },

    promoteCommitment: async (id) => void (await once(id, () => promoteToTask(store, id))),

    async deleteCommitment(id) {
      const answer = await deleteWithUndo(store, id);
      if (!answer.success) toastFailure(answer, "Couldn't delete that commitment");
    },
  };
}
