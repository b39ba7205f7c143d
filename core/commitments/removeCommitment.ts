import { inThisPage } from '../api/createOnce.ts';
import { isStillThere } from '../api/isStillThere.ts';
import { changeBlock } from '../planning/changeBlock.ts';
import { placeOf, putOnDay, takeOff } from '../planning/dayPlan.ts';
import { changePlan, loadPlanner } from '../planning/planner.ts';
import { commitmentEntryId } from '../planning/resolvePlanItem.ts';
import type { Commitment } from '../records/planning.ts';
import type { ServiceResult } from '../records/result.ts';
import { deleteCommitment } from '../services/commitments.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { createCommitmentOnce } from './createCommitmentOnce.ts';
import { changeCommitment, changeList, listCommitment, loadOpenCommitments } from './openCommitments.ts';

type Undo = () => Promise<ServiceResult<object>>;

/**
 * Takes a commitment away at once, and puts it back where it stood when the server keeps it. `undo` writes a deleted one
 * anew.
 */
export async function removeCommitment(
  store: AppStore,
  id: Commitment['id'],
): Promise<ServiceResult<{ readonly undo?: Undo }>> {
  const takenFrom = (['openCommitments', 'resolvedCommitments'] as const).flatMap((list) => {
    const rows = store.now()[list] ?? [];
    const at = rows.findIndex((row) => row.id === id);
    const row = rows[at];
    return row ? { list, at, row } : [];
  });
  const planned = findPlanned(store, commitmentEntryId(id));
  for (const { list } of takenFrom) changeList(store, list, (now) => now.filter((row) => row.id !== id));
  const putBack = (written?: Commitment) => {
    for (const { list, at, row } of takenFrom) {
      const commitment = written ?? row;
      const isIt = (other: Commitment) => other.id === commitment.id;
      changeList(store, list, (now) => (now.some(isIt) ? now : now.toSpliced(at, 0, commitment)));
    }
  };

  const answer = await deleteCommitment(id);
  if (isStillThere(answer)) {
    putBack();
    return answer;
  }
  const [taken] = takenFrom;
  return { success: true, ...(taken && { undo: writeAnew(store, taken.row, planned, putBack) }) };
}

/** Gives what writes it with its people, date, state and day: once, however often that is tried. */
function writeAnew(
  store: AppStore,
  { description, due_date, made_to_company_user_id, project_id, client_id, task_id, status }: Commitment,
  planned: ReturnType<typeof findPlanned>,
  list: (written: Commitment) => void,
): Undo {
  const fields = { description, due_date, made_to_company_user_id, project_id, client_id, task_id };
  const unanswered = inThisPage<string>();
  let written: Commitment | undefined;
  return async () => {
    if (!written) {
      const { answer } = await createCommitmentOnce(store, fields, unanswered);
      if (!answer.success) return answer;
      written = answer.commitment;
    }
    if (status !== 'open') {
      const answer = await changeCommitment(store, written.id, { status });
      if (!answer.success) listCommitment(store, written); // it is open until that works
      return answer;
    }
    list(written);
    takePlace(store, await planned, commitmentEntryId(written.id));
    void loadOpenCommitments(store); // how many are due
    return { success: true };
  };
}

/** Where an entry stands among the person's days and hours. The server may forget that with what it stands for. */
async function findPlanned(store: AppStore, entryId: string) {
  if (!store.now().planner) await loadPlanner(store);
  const { plan = {}, blocks = {} } = store.now().planner ?? {};
  const ofEntry = Object.entries(blocks).flatMap(([date, ofDay]) =>
    ofDay.filter(({ taskId }) => taskId === entryId).map((block) => ({ date, block })),
  );
  return { entryId, place: placeOf(entryId, plan), blocks: ofEntry };
}

/** Puts an entry where another one stands, or stood. */
function takePlace(
  store: AppStore,
  { entryId: former, place, blocks }: Awaited<ReturnType<typeof findPlanned>>,
  entryId: string,
): void {
  // The former one goes first: some servers give its id again.
  if (place) {
    void changePlan(store, takeOff(former));
    void changePlan(store, putOnDay(entryId, place.day, place.before));
  }
  for (const { date, block } of blocks) {
    void changeBlock(store, date, { former: block });
    void changeBlock(store, date, { changed: { ...block, taskId: entryId } });
  }
}
