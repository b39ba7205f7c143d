/*
 * Goes through former marks one after another, finds the row that each person has on the task now,
 * and sends the mark if the asker may set it. A refusal doesn't stop the loop, so later marks
 * still get their turn.
 */
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { TaskUser } from '#core/records/task.ts';
import { isOwner } from '#core/session/role.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { markTask, putOffTask } from '#core/tasks/ownMarks.ts';
import type { FormerMark } from '#core/tasks/undoneStep.ts';

const NOT_PLANNED = 'Everybody is on it as before, but not what others had planned with it.';

/** Gives people on a task back what they had planned with it. Only they can put it off, and only owners plan for others. */
export async function restoreMarks(
  store: AppStore,
  people: readonly TaskUser[],
  marks: readonly FormerMark[],
): Promise<ServiceResult<object>> {
  const { userData } = store.now();
  let result: ServiceResult<object> = { success: true };
  for (const { personId, mark, value } of marks) {
    const row = people.find(({ company_user_id }) => company_user_id === personId);
    // Whoever is no longer among `people` has no row to mark; that is skipped and doesn't count as
    // a failure.
    if (!row) continue;
    const isMe = sameId(personId, userData?.companyUser.id);
    const isAllowed = isMe || (isOwner(userData) && mark !== 'snooze_until');
    const send = () =>
      mark === 'snooze_until' ? putOffTask(store, row.task_id, value) : markTask(store, row, mark, value);
    const answer = isAllowed ? await send() : ownRefusal(NOT_PLANNED);
    // The last failure wins: of three marks with only the second refused, the third is still sent
    // and the second's refusal is returned.
    if (!answer.success) result = answer;
  }
  return result;
}
