import { useCallback, useContext, useEffect, useMemo, useState } from 'react';
import { isOutOfReach } from '#core/api/isOutOfReach.ts';
import { sameId } from '#core/lib/sameId.ts';
import { withoutStandIns } from '#core/records/record.ts';
import type { ServiceFailure, ServiceResult, ServiceSuccess } from '#core/records/result.ts';
import type { Task, TaskUser } from '#core/records/task.ts';
import {
  getTaskDetailsWithoutMessages,
  getTaskQuick,
  type TaskDetails,
  type TaskOverview,
} from '#core/services/tasks.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { upsert } from '#core/store/lists.ts';
import { StoreContext, useSelect, useStoreEvent } from '#core/store/useAppContext.ts';
import { patchTask } from '#core/tasks/patchTask.ts';
import { taskEdits } from '#core/tasks/taskEdits.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { useLatestAnswer } from '#ui/loading/useLatestAnswer.ts';
import { useUnlisted } from '../../projects/useUnlisted.ts';
import { withFound } from '../people/taskPeople.ts';
import { textAt } from './typedTexts.ts';

/** Why a task cannot be shown. */
export type TaskFailure = 'denied' | 'notfound' | 'error';

const FAILURES: Readonly<Record<string, TaskFailure>> = { 401: 'denied', 403: 'denied', 404: 'notfound' };
const kindOf = ({ status }: ServiceFailure) => FAILURES[String(status)] ?? 'error';

/** How many views hold a task: a dialog may still fade out when another one has opened. */
const views = new Map<Task['id'], number>();

/** An answer with the people that were known when it was asked for. */
type Asked<Answer> = Answer & { readonly before: readonly TaskUser[] };

/**
 * The record of a task that is open, with all that comes with it: a first look, then the whole. While it is open, the store
 * holds the record in `openTasks`, where live events and the person's own changes reach it.
 */
export function useTaskRecord(id: Task['id'], initialTask: Task | undefined) {
  const store = useContext(StoreContext)!;
  const [overview, setOverview] = useState<TaskOverview>();
  const [details, setDetails] = useState<TaskDetails>();
  const [failure, setFailure] = useState<TaskFailure>();
  const record = useSelect('openTasks', (tasks) => tasks.find((task) => sameId(task.id, id)));

  const letGo = useCallback(
    () => store.setItemFn('openTasks', (tasks) => tasks.filter((task) => !sameId(task.id, id))),
    [store, id],
  );

  const takePeople = ({ task_users, before }: Asked<TaskOverview>) =>
    task_users && store.setItemFn('taskUsers', (rows) => withFound(rows, before, [{ id, task_users }]));
  const ask = async <Answer extends Pick<TaskOverview, 'task'>>(request: Promise<ServiceResult<Answer>>) => {
    const before = store.now().taskUsers;
    const withLater = taskEdits.beginLoad();
    const answer = await request;
    return answer.success ? { ...answer, task: withLater(id, answer.task as Task), before } : answer;
  };
  const first = useLatestAnswer<ServiceSuccess<Asked<TaskOverview>>>(
    id,
    (signal) => ask(getTaskQuick(id, signal)),
    (answer) => {
      if (!answer.success) return setFailure(kindOf(answer));
      takePeople(answer);
      setOverview(answer);
    },
  );
  const whole = useLatestAnswer<ServiceSuccess<Asked<TaskDetails>>>(
    id,
    (signal) => ask(getTaskDetailsWithoutMessages(id, 0, signal)),
    (answer) => {
      if (!answer.success) {
        const isStillRead = record?.deleted_at && kindOf(answer) === 'notfound';
        if (details && (isStillRead || !isOutOfReach(answer))) return;
        setFailure(kindOf(answer));
        setDetails(undefined);
        setOverview(undefined);
        return letGo();
      }
      store.batch(() => {
        takePeople(answer);
        store.setItemFn('openTasks', (tasks) => upsert(tasks, answer.task));
        patchTask(store, id, answer.task);
      });
      setDetails(answer);
      setFailure(undefined);
    },
  );
  // What is under way was asked for before this change of the person's own, or of a colleague.
  const { outdate, ask: askAgain } = whole;
  useEffect(() => void (record && outdate(id)), [outdate, id, record]);
  useStoreEvent('lastSocketTaskUpdate', ({ taskId }) => void (sameId(taskId, id) && outdate(id)));
  useEffect(() => {
    views.set(id, (views.get(id) ?? 0) + 1);
    return () => {
      const left = views.get(id)! - 1;
      if (left > 0) return void views.set(id, left);
      views.delete(id);
      letGo();
    };
  }, [id, letGo]);

  // No event tells of what the person does in another window.
  useEffect(
    () => unsentTexts.onSentElsewhere((place) => void (textAt(place)?.taskId === id && askAgain())),
    [id, askAgain],
  );

  const reload = () => {
    if (!details) void first.ask();
    void whole.ask();
  };
  useCatchUp(reload);
  // Its tags, resources and people are those of its project, which changes with a move.
  const [projectId, knownProjectId] = [record?.project_id ?? null, details?.task.project_id ?? null];
  const hasMoved = record !== undefined && details !== undefined && projectId !== knownProjectId;
  useEffect(() => void (hasMoved && askAgain()), [hasMoved, projectId, askAgain]);
  useUnlisted(projectId ?? '', () => void askAgain()); // a task goes with its project

  return {
    /** As the server knows it; none until the whole answer is there. */
    saved: details && record,
    shown: useMemo(() => record ?? overview?.task ?? initialTask, [record, overview, initialTask]),
    details,
    overview: details ? { ...overview, ...withoutStandIns(details) } : overview,
    failure: details ? undefined : failure,
    isLoading: !details && !failure,
    reload: () => {
      setFailure(undefined);
      reload();
    },
  };
}
