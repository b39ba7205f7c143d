import { sameId } from '#core/lib/sameId.ts';
import type { DayPlan } from '#core/records/planning.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { TaskUser } from '#core/records/task.ts';
import { isOwner } from '#core/session/role.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import type { FormerMark } from '#core/tasks/formerMarks.ts';
import { markTask, putOffTask } from '#core/tasks/ownMarks.ts';

interface RestoredMarks {
  readonly refusal: ServiceFailure | undefined;
  /** Some are of others, for whom the person may not plan. */
  readonly isIncomplete: boolean;
}

/**
 * Gives people on a task back what they had planned with it. Owners plan for others, too, but put nothing off for them.
 * `formerPlan` is the person's own one.
 */
export async function restoreMarks(
  store: AppStore,
  people: readonly TaskUser[],
  marks: readonly FormerMark[],
  formerPlan?: DayPlan,
): Promise<RestoredMarks> {
  const { userData } = store.now();
  let refusal: ServiceFailure | undefined;
  let isIncomplete = false;
  for (const { personId, mark, value } of marks) {
    const row = people.find(({ company_user_id }) => company_user_id === personId);
    if (!row) continue;
    const isPutOff = mark === 'snooze_until';
    if (!sameId(personId, userData?.companyUser.id) && (isPutOff || !isOwner(userData))) {
      isIncomplete = true;
      continue;
    }
    const answer = await (isPutOff
      ? putOffTask(store, row.task_id, value)
      : markTask(store, row, mark, value, formerPlan));
    if (!answer.success) refusal = answer;
  }
  return { refusal, isIncomplete };
}
