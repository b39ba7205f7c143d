import { oncePerMoment } from '../lib/oncePerMoment.ts';
import { daysUntil, serverNow } from '../lib/time.ts';
import { takeOff } from '../planning/dayPlan.ts';
import { changePlan } from '../planning/planner.ts';
import { commitmentEntryId } from '../planning/resolvePlanItem.ts';
import type { Commitment } from '../records/planning.ts';
import { withoutStandIns } from '../records/record.ts';
import { listCommitments, updateCommitment } from '../services/commitments.ts';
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
  changeList(store, 'openCommitments', (now) =>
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
      changeList(store, 'openCommitments', (now) =>
        now.some(isIt) ? changeRow(now, id, () => commitment) : [commitment, ...now],
      );
      changeList(store, 'resolvedCommitments', without);
      return;
    }
    const known = store.now().openCommitments?.find(isIt);
    const resolved = { ...known, ...(known ? withoutStandIns(commitment) : commitment), updated_at: serverNow() };
    changeList(store, 'openCommitments', without);
    changeList(store, 'resolvedCommitments', (now) => [resolved, ...without(now)]);
    const isDue = (daysUntil(known?.due_date) ?? 1) <= 0;
    if (isDue && changes.status === 'done') {
      store.setItemFn('commitmentsDueTodayCount', (count) => Math.max(0, count - 1));
    }
  });
  if (commitment.status !== 'open') void changePlan(store, takeOff(commitmentEntryId(id)));
  return answer;
}

/** Changes a list that is there. */
export function changeList(
  store: AppStore,
  list: 'openCommitments' | 'resolvedCommitments',
  update: (now: Commitments) => Commitments,
): void {
  store.setItemFn(list, (now) => now && update(now));
}
