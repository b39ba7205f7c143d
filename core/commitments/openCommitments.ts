import { isStillThere } from '../api/isStillThere.ts';
import { oncePerMoment } from '../lib/oncePerMoment.ts';
import { daysUntil, serverNow } from '../lib/time.ts';
import { takeOff } from '../planning/dayPlan.ts';
import { changePlan } from '../planning/planner.ts';
import { commitmentEntryId } from '../planning/resolvePlanItem.ts';
import type { Commitment } from '../records/planning.ts';
import { withoutStandIns } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';
import { deleteCommitment, listCommitments, updateCommitment } from '../services/commitments.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { addMissing, changeRow } from '../store/lists.ts';
import { takeLoaded } from '../store/takeLoaded.ts';

type Commitments = readonly Commitment[];
type Changes = Parameters<typeof updateCommitment>[1];

/** Brings the open commitments up to date, with how many of them are due. What changed here meanwhile is newer. */
export const loadOpenCommitments = oncePerMoment(async (store: AppStore): ReturnType<typeof listCommitments> => {
  const { openCommitments: before } = store.now();
  // As the client starts, badge and page share an answer. With a signal each later request gets its own.
  const answer = await listCommitments('open', 1, before && new AbortController().signal);
  if (answer.success) {
    store.batch(() => {
      store.setItemFn('openCommitments', (now) => takeLoaded(answer.commitments, now ?? [], before ?? []));
      if (answer.due_today_count !== undefined) store.setItem('commitmentsDueTodayCount', answer.due_today_count);
    });
  }
  return answer;
});

/** Puts a commitment that was just written first. One that a load has brought meanwhile stays in its place, as it reads now. */
export const listCommitment = (store: AppStore, commitment: Commitment) =>
  change(store, 'openCommitments', (now) =>
    addMissing(
      changeRow(now, commitment.id, () => commitment),
      [commitment],
      false,
    ),
  );

/**
 * Changes a commitment on the server, and then on every view. One that is kept or missed leaves the open ones and the
 * plan; a reopened one stands first among them until the next load.
 */
export async function changeCommitment(
  store: AppStore,
  id: Commitment['id'],
  changes: Changes,
): ReturnType<typeof updateCommitment> {
  const answer = await updateCommitment(id, changes);
  if (!answer.success) return answer;
  const { commitment } = answer;
  const isIt = (row: Commitment) => row.id === id;
  const without = (now: Commitments) => now.filter((row) => !isIt(row));
  store.batch(() => {
    if (commitment.status === 'open') {
      change(store, 'openCommitments', (now) =>
        now.some(isIt) ? changeRow(now, id, () => commitment) : [commitment, ...now],
      );
      change(store, 'resolvedCommitments', without);
      return;
    }
    const known = store.now().openCommitments?.find(isIt);
    const resolved = { ...known, ...(known ? withoutStandIns(commitment) : commitment), updated_at: serverNow() };
    change(store, 'openCommitments', without);
    change(store, 'resolvedCommitments', (now) => [resolved, ...without(now)]);
    const isDue = (daysUntil(known?.due_date) ?? 1) <= 0;
    if (isDue && changes.status === 'done') {
      store.setItemFn('commitmentsDueTodayCount', (count) => Math.max(0, count - 1));
    }
  });
  if (commitment.status !== 'open') void changePlan(store, takeOff(commitmentEntryId(id)));
  return answer;
}

/** Takes a commitment away at once, and puts it back where it stood when the server keeps it. */
export async function removeCommitment(store: AppStore, id: Commitment['id']): Promise<ServiceResult<object>> {
  const takenFrom = (['openCommitments', 'resolvedCommitments'] as const).map((list) => {
    const before = store.now()[list] ?? [];
    const at = before.findIndex((row) => row.id === id);
    change(store, list, (now) => now.filter((row) => row.id !== id));
    return { list, at, row: before[at] };
  });
  const answer = await deleteCommitment(id);
  if (!isStillThere(answer)) return { success: true };
  for (const { list, at, row } of takenFrom) {
    if (row) change(store, list, (now) => (now.some((other) => other.id === id) ? now : now.toSpliced(at, 0, row)));
  }
  return answer;
}

function change(
  store: AppStore,
  list: 'openCommitments' | 'resolvedCommitments',
  update: (now: Commitments) => Commitments,
): void {
  store.setItemFn(list, (now) => now && update(now));
}
