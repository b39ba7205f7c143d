/*
 * Splits the selected tasks with planMove and sends only the leaders: those without vault data
 * together through changeTasks, the others through moveWithVault. Selected sub-tasks that go along
 * aren't sent; they share the outcome of their leader. The refusals of both ways end in one map,
 * which decides what leaves the list, what the message counts and what is returned. The undo step
 * is begun before the first request and offered at the end, once the text is known.
 */
import { useContext } from 'react';
import { changeMany, type Refusals } from '#core/api/changeMany.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { counted } from '#core/lib/counted.ts';
import { sameId } from '#core/lib/sameId.ts';
import { within } from '#core/lib/within.ts';
import { distinctName } from '#core/projects/distinctName.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { isOwner } from '#core/session/role.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { changeTasks } from '#core/tasks/changeTasks.ts';
import type { TaskStep } from '#core/tasks/undoneStep.ts';
import { beginStep } from '../undo/beginStep.ts';
import { findTimeLeft } from './findTimeLeft.ts';
import { mayHaveVaultData } from './hasVaultData.ts';
import { planMove } from './planMove.ts';
import { MOVES_WITH_PARENT, useMoveWithVault } from './useMoveWithVault.ts';

type TaskId = Task['id'];

/** Milliseconds. "Undo" comes with the message, so it waits no longer for what that says of the time. */
const WORTH_WAITING = 3000;

/**
 * Moves tasks to another project, their sub-tasks and logins along with them, and offers to undo that with the tags and
 * contracts of each; `leavesList`: the list in view is that of one project. Resolves to those that stay as they were. Owners
 * are told what time is still to be billed where it was tracked.
 */
export function useMoveTasks(leavesList: boolean) {
  const store = useContext(StoreContext)!;
  const { moveWithVault } = useMoveWithVault();

  return async (ids: readonly TaskId[], project_id: Project['id']): Promise<Refusals> => {
    const { rows, moving, staying } = planMove(store, ids, project_id);
    // A leader is mapped to itself. With a and its sub-task b selected, `moving` holds a to a and
    // b to a, and only a is sent.
    const leaders = [...moving.keys()].filter((id) => moving.get(id) === id);
    const withLogins = leaders.filter((id) => rows.has(id) && mayHaveVaultData(rows.get(id)!));
    const others = leaders.filter((id) => !withLogins.includes(id));

    const offerUndo = beginStep(store, leaders);
    const parts: TaskStep[] = [];
    let hasLogins = false;
    // Besides moving one task, it collects the parts that moved along, as they were before, so
    // that the undo can restore them too.
    const alone = async (id: TaskId) => {
      const answer = await moveWithVault(rows.get(id)!, project_id);
      if (!answer.success) return answer;
      hasLogins ||= answer.hasLogins;
      for (const before of answer.parts) {
        parts.push({ before, changed: { project_id }, peopleBefore: [], peopleAfter: [] });
      }
      return answer;
    };
    const { refusals: refused } = await changeTasks(
      store,
      others.map((id) => ({ id, project_id })),
    );
    const refusals = new Map([...refused, ...(await changeMany(withLogins, { alone }))]);
    // When a is refused, b never left either, so it is reported as staying with its parent.
    const left = [...moving].flatMap(([id, leader]) => (leader !== id && refusals.has(leader) ? [id] : []));
    for (const id of [...staying, ...left]) refusals.set(id, ownRefusal(MOVES_WITH_PARENT));

    const moved = new Set(leaders.filter((id) => !refusals.has(id)));
    if (leavesList) {
      // Sub-tasks in the list go with their parent even when they weren't selected themselves.
      const hasLeft = (task: Task) => moved.has(task.id) || moved.has(task.parent_task_id ?? '');
      store.setItemFn('tasks', (tasks) => tasks.filter((task) => !hasLeft(task)));
    }
    const { projects, userData } = store.now();
    const project = projects.find(({ id }) => sameId(id, project_id));
    const target = project ? distinctName(project, projects) : 'another project';
    const gone = [...moving.keys()].filter((id) => !refusals.has(id));
    const isSingle = hasLogins && ids.length === 1;
    const done = isSingle
      ? 'Task moved + vault items re-encrypted'
      : `${counted(gone.length, 'task')} moved to ${target}`;
    // Read from `rows`, which planMove filled before anything was sent: the store may name the new
    // project by now.
    const former = new Set(gone.flatMap((id) => rows.get(id)?.project_id ?? []));
    // Time can be tracked on parts that nobody selected, so they count as well.
    const tracked = new Set([...gone, ...parts.map(({ before }) => before.id)]);
    const timeLeft =
      isOwner(userData) && former.size > 0 && (await within(WORTH_WAITING, findTimeLeft(tracked, former)));
    const say = () => (timeLeft ? `${done}. ${timeLeft}` : done);
    offerUndo(refusals, say, {
      edits: new Map([...moved].map((id) => [id, { project_id }])),
      others: parts,
      moveBack: moveWithVault,
    });
    return refusals;
  };
}
