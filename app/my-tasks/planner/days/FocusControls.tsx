/*
 * Supplies the two ends of a task's card for working through a single day: a timer button in
 * front, and the status menu with faces behind. Both start from the planned task and look up the
 * rest in the store by its id. A new status goes out through the planner's actions, so nothing is
 * kept here.
 */
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { useProject } from '#components/projects/useProject.ts';
import { assignedAmong, peopleOn } from '#components/tasks/people/taskPeople.ts';
import { StatusMegaMenu } from '#components/tasks/status/StatusMegaMenu.tsx';
import { TaskTimerButton } from '#components/timers/start/TaskTimerButton.tsx';
import type { PlannedTask } from '#core/planning/resolvePlanItem.ts';
import { findById } from '#core/store/findById.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useTracksTime } from '#core/timers/useTracksTime.ts';
import { usePlannerActions } from '../state/PlannerState.ts';

/**
 * With five people on a task there are three faces and then "+2".
 */
const FACES = 3;

/** What somebody who works through one day wants at hand: the timer in front of a task. */
export function FocusStart({ task: { id } }: { readonly task: PlannedTask }) {
  // The planned entry is not the full record that the timer button takes, so that is looked up by
  // id, first among the listed tasks and then among the finished ones.
  const listed = useSelect('tasks', (tasks) => findById(tasks, id));
  const finished = useSelect('finishedTasks', (tasks) => findById(tasks, id));
  const task = listed ?? finished;
  const tracksTime = useTracksTime();
  // There is no button if neither list holds the task or time is not tracked. The task's title
  // goes along as the notes of the timer.
  return task && tracksTime && <TaskTimerButton task={task} notes={task.title} />;
}

/** Its status and who works on it, behind the title. */
export function FocusEnd({ task: { id, project_id, status } }: { readonly task: PlannedTask }) {
  // The menu passes just the chosen status; the id of the task is added here. Without status lists
  // there is nothing to choose from, and the menu is left out.
  const { changeStatus } = usePlannerActions();
  const statusLists = useSelect('statusLists', (rows) => rows);
  const project = useProject(project_id);
  const isDark = useSelect('dark', Boolean);
  // Two steps: first the ids of those assigned to this task, then the users they belong to.
  const assigned = useSelect('taskUsers', (rows) => assignedAmong(peopleOn(id, rows)));
  // The faces follow the order of the users in the store, not that of the assignment. An id
  // without a user drops out, and so is not counted in the "+" figure either.
  const people = useSelect('company_users', (users) => users.filter((user) => assigned.includes(user.id)));
  return (
    <>
      {statusLists.length > 0 && (
        <StatusMegaMenu
          status={status}
          statusLists={statusLists}
          taskProject={project}
          dark={isDark}
          onSelect={(next) => changeStatus(id, next)}
        />
      )}
      <span className="plan-card-faces flex w-14 flex-none items-center justify-end gap-0.5">
        {people.slice(0, FACES).map((person) => (
          <UserAvatar key={person.id} user={person} size="xs" title={person.name} />
        ))}
        {people.length > FACES && <span className="text-11 text-ink-3">+{people.length - FACES}</span>}
      </span>
    </>
  );
}
