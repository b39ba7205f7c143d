import type { Refusals } from '#core/api/changeMany.ts';
import { isOutOfReach } from '#core/api/isOutOfReach.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { sameId } from '#core/lib/sameId.ts';
import { withFewAtOnce } from '#core/lib/withFewAtOnce.ts';
import type { DayPlan } from '#core/records/planning.ts';
import type { Project } from '#core/records/project.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import type { Task, TaskUser } from '#core/records/task.ts';
import { getTaskQuick, type TaskChanges } from '#core/services/tasks.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { changeTasks } from '#core/tasks/changeTasks.ts';
import { findKnownTask } from '#core/tasks/findKnownTask.ts';
import { type FormerList, listAgain } from '#core/tasks/listAgain.ts';
import { type TaskStep, undoneStep } from '#core/tasks/undoneStep.ts';
import { toastWarning } from '#ui/toasts/toasts.ts';
import { tellNextTask } from '../changes/useChangeTask.ts';
import { mayHaveVaultData } from '../move/hasVaultData.ts';
import { putOnTasks, takeOffTasks } from '../people/assignMany.ts';
import { restoreMarks } from '../people/restoreMarks.ts';
import { peopleOn } from '../people/taskPeople.ts';

type TaskId = Task['id'];

/** Moves a task with what is sealed for the people of the project that it leaves. */
export type MoveBack = (task: Task, projectId: Project['id']) => Promise<ServiceResult<object>>;

/** What a step may change beside the tasks. */
interface FormerView extends FormerList {
  /** The person's own one, where the step concerns that. */
  readonly plan: Promise<DayPlan | undefined> | undefined;
}

/** Takes steps on tasks back, whatever has become of the page. Resolves to the tasks with which that didn't work. */
export async function undoSteps(
  store: AppStore,
  steps: readonly TaskStep[],
  former: FormerView,
  moveBack?: MoveBack,
): Promise<Refusals> {
  const isPart = ({ before, changed }: TaskStep) => Boolean(before.parent_task_id) && changed.project_id !== undefined;
  const leaders = steps.filter((step) => !isPart(step));
  const refusals = await undo(store, leaders, former, moveBack);
  // Sub-tasks have come back with their tasks, without their tags and contracts.
  const parts = steps.filter((step) => isPart(step) && !refusals.has(step.before.parent_task_id!));
  return new Map([...refusals, ...(await undo(store, parts, former))]);
}

type Undone = ReturnType<typeof undoneStep> & {
  readonly id: TaskId;
  readonly step: TaskStep;
  readonly task: Task;
};

async function undo(
  store: AppStore,
  steps: readonly TaskStep[],
  former: FormerView,
  moveBack?: MoveBack,
): Promise<Refusals> {
  const refusals = new Map<TaskId, ServiceFailure>();
  const add = (more: Refusals) => more.forEach((refusal, id) => refusals.set(id, refusal));
  const undone: Undone[] = [];
  await withFewAtOnce(steps, async (step) => {
    const { id } = step.before;
    const now = await findNow(store, id);
    if (!now.success) {
      if (!isOutOfReach(now)) refusals.set(id, now); // else somebody has deleted it since
    } else if (hasMovedOn(step, now.task)) {
      refusals.set(id, ownRefusal('It has been moved on since.')); // its tags can come back once that is undone
    } else {
      undone.push({ ...undoneStep(step, now), id, step, task: now.task });
    }
  });
  const takeOut = listAgain(
    store,
    former,
    undone.map(({ task }) => task),
  );

  const changes: (TaskChanges & Pick<Task, 'id'>)[] = [];
  await withFewAtOnce(undone, async ({ id, task, fields }) => {
    const { project_id, ...others } = fields;
    const answer = project_id && mayHaveVaultData(task) ? await moveBack?.(task, project_id) : undefined;
    if (answer?.success === false) refusals.set(id, answer);
    else changes.push({ id, ...(answer ? others : fields) });
  });
  const isAny = (change: object) => Object.keys(change).length > 1;
  add((await changeTasks(store, changes.filter(isAny), tellNextTask)).refusals);

  const left = undone.filter(({ id }) => !refusals.has(id));
  for (const [person, ids] of byPerson(left, 'joining')) add(await putOnTasks(store, ids, [person]));
  for (const [person, ids] of byPerson(left, 'leaving')) add(await takeOffTasks(store, ids, person));

  let isIncomplete = false;
  await withFewAtOnce(left, async ({ id, step }) => {
    if (refusals.has(id) || step.peopleBefore.length === 0) return;
    // Live events bring the row of a former owner, maybe later.
    const now = await findNow(store, id, step.changed.owner !== undefined);
    if (!now.success) return void refusals.set(id, now);
    const { marks } = undoneStep(step, now);
    const plan = marks.some(({ mark }) => mark === 'next_work_day') ? await former.plan : undefined;
    const restored = await restoreMarks(store, now.people, marks, plan);
    if (restored.refusal) refusals.set(id, restored.refusal);
    isIncomplete ||= restored.isIncomplete;
  });
  if (isIncomplete) toastWarning('Everybody is back, but not what others had planned with these tasks.');
  takeOut(refusals);
  return refusals;
}

const hasMovedOn = ({ before, changed }: TaskStep, { project_id }: Task) =>
  project_id !== null &&
  changed.project_id !== undefined &&
  ![before.project_id, changed.project_id].some((id) => sameId(id, project_id));

type Now = { readonly task: Task; readonly people: readonly TaskUser[] };

/** A task as the page knows it, or the server where that has left the page. */
async function findNow(store: AppStore, id: TaskId, isFresh = false): Promise<ServiceResult<Now>> {
  const known = isFresh ? undefined : findKnownTask(store, id);
  if (known) return { success: true, task: known, people: peopleOn(id, store.now().taskUsers) };
  const answer = await getTaskQuick(id, new AbortController().signal); // with a signal, or it might share an older answer
  return answer.success ? { success: true, task: answer.task, people: answer.task_users ?? [] } : answer;
}

function byPerson(undone: readonly Undone[], kind: 'joining' | 'leaving'): ReadonlyMap<number, readonly TaskId[]> {
  const tasks = new Map<number, TaskId[]>();
  for (const { id, [kind]: people } of undone) {
    for (const person of people) tasks.set(person, [...(tasks.get(person) ?? []), id]);
  }
  return tasks;
}
