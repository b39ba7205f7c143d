import { daysUntil } from '../lib/time.ts';
import { takeOff } from '../planning/dayPlan.ts';
import { changePlan } from '../planning/planner.ts';
import { commitmentEntryId } from '../planning/resolvePlanItem.ts';
import type { Commitment } from '../records/planning.ts';
import type { ServiceResult } from '../records/result.ts';
import { deleteCommitment, listCommitments, updateCommitment } from '../services/commitments.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { addMissing, changeRow } from '../store/lists.ts';
import { takeLoaded } from '../store/takeLoaded.ts';

type Commitments = readonly Commitment[];
type Changes = Parameters<typeof updateCommitment>[1];

/** Brings the open commitments up to date, with how many of them are due. What changed here meanwhile is newer. */
export async function loadOpenCommitments(store: AppStore, signal?: AbortSignal): ReturnType<typeof listCommitments> {
  const before = store.now().openCommitments ?? [];
  const answer = await listCommitments('open', 1, signal);
  if (answer.success && !signal?.aborted) {
    store.batch(() => {
      store.setItemFn('openCommitments', (now) => takeLoaded(answer.commitments, now ?? [], before));
      if (answer.due_today_count !== undefined) store.setItem('commitmentsDueTodayCount', answer.due_today_count);
    });
  }
  return answer;
}

/** Puts a commitment that was just written first. */
export const listCommitment = (store: AppStore, commitment: Commitment) =>
  change(store, (now) => addMissing(now, [commitment], false));

/**
 * Changes a commitment on the server, and then on every view. One that is kept or missed leaves the open ones and the
 * plan; a reopened one comes with the next load.
 */
export async function changeCommitment(
  store: AppStore,
  { id, due_date }: Pick<Commitment, 'id' | 'due_date'>,
  changes: Changes,
): ReturnType<typeof updateCommitment> {
  const answer = await updateCommitment(id, changes);
  if (!answer.success) return answer;
  const { commitment } = answer;
  if (commitment.status === 'open') {
    change(store, (now) => changeRow(now, id, () => commitment));
  } else {
    change(store, (now) => now.filter((row) => row.id !== id));
    void changePlan(store, takeOff(commitmentEntryId(id)));
    const isDue = (daysUntil(due_date) ?? 1) <= 0;
    if (isDue && changes.status === 'done') {
      store.setItemFn('commitmentsDueTodayCount', (count) => Math.max(0, count - 1));
    }
  }
  return answer;
}

/** Takes a commitment away at once, and puts it back where it stood when the server keeps it. */
export async function removeCommitment(store: AppStore, id: Commitment['id']): Promise<ServiceResult<object>> {
  const before = store.now().openCommitments ?? [];
  const at = before.findIndex((row) => row.id === id);
  change(store, (now) => now.filter((row) => row.id !== id));
  const answer = await deleteCommitment(id);
  const row = before[at];
  if (!answer.success && row) {
    change(store, (now) => (now.some((other) => other.id === id) ? now : now.toSpliced(at, 0, row)));
  }
  return answer;
}

function change(store: AppStore, update: (now: Commitments) => Commitments): void {
  store.setItemFn('openCommitments', (now) => now && update(now));
}
