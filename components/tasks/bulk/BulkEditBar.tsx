/*
 * Renders a bar of selects and round buttons that change all selected tasks in one go. Each
 * control builds a `BulkStep`, a function from task ids to refusals, and hands it to `run` of
 * `useBulkRun`, which holds the busy state and the outcome that `RefusedTasks` shows below the
 * bar. The selects go through `select`, which keeps the chosen value in view while its step runs.
 * The people menus and the star buttons go through `runOther`, which clears that value first. A
 * move to another project asks for confirmation before anything is written.
 */
import { Star, StarOff, UserMinus, UserPlus } from 'lucide-react';
import { type ReactNode, useContext, useMemo, useState } from 'react';
import { DEFAULT_CLIENT_COLOR, getTextColor, tintOf } from '#core/lib/colors.ts';
import { counted } from '#core/lib/counted.ts';
import { TASK_PRIORITIES } from '#core/lib/priorities.ts';
import { dayIn } from '#core/lib/time.ts';
import { distinctName } from '#core/projects/distinctName.ts';
import type { Contract } from '#core/records/contract.ts';
import type { StatusRow, Task, TaskPriority } from '#core/records/task.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { useIsGuest } from '../../people/useIsGuest.ts';
import { lostByMove } from '../move/lostByMove.ts';
import { planMove } from '../move/planMove.ts';
import { useMoveTasks } from '../move/useMoveTasks.ts';
import { useTaskRights } from '../people/useTaskRights.ts';
import { BulkPeopleMenu } from './BulkPeopleMenu.tsx';
import { type BulkOption, BulkSelect } from './BulkSelect.tsx';
import { peopleByProject } from './peopleByProject.ts';
import { RefusedTasks } from './RefusedTasks.tsx';
import { ROUND } from './round.ts';
import { useAssignMany } from './useAssignMany.ts';
import { type BulkStep, useBulkRun } from './useBulkRun.ts';
import { useChangeTasks } from './useChangeTasks.ts';
import { usePlanTasks } from './usePlanTasks.ts';

/**
 * The optional fields only shape the option's label: an inherited contract named Support of type
 * Hourly reads "Support (Hourly) — client".
 */
export type OfferedContract = Pick<Contract, 'id' | 'name'> & {
  readonly type?: string | null;
  /** Of the project's client. */
  readonly inherited?: boolean;
};

interface BulkEditBarProps {
  /** In the order in which they were selected. */
  readonly selectedTasks: readonly Task['id'][];
  /** The company's workflow. */
  readonly statusLists: readonly StatusRow[];
  /** The list holds the tasks of one project, so that those which are moved leave it. */
  readonly isProjectsPage?: boolean;
  /**
   * While this is empty the contract select isn't rendered, so "No contract" can't be chosen
   * either.
   */
  readonly contracts?: readonly OfferedContract[];
  /** Stands before the controls: what selects the tasks. The controls come with the first one. */
  readonly children?: ReactNode;
}

const NO_CONTRACTS: readonly OfferedContract[] = [];
/**
 * Stands for null among the option values, which are strings. It can't be the empty string, since
 * `BulkSelect` gives that to its placeholder, nor can it be mistaken for a contract's id, since
 * those are turned back with `Number`.
 */
const NO_CONTRACT = 'none';

/** Changes all selected tasks at once. */
export function BulkEditBar({
  selectedTasks,
  statusLists,
  isProjectsPage = true,
  contracts = NO_CONTRACTS,
  children,
}: BulkEditBarProps) {
  // The store itself is needed beside `useSelect`: `askToMove` reads the tasks at the moment a
  // move is chosen, without subscribing the bar to them.
  const store = useContext(StoreContext)!;
  const isDark = useSelect('dark', Boolean);
  const isGuest = useIsGuest();
  const projects = useSelect('projects', (all) => all);
  const people = usePeople();
  const { mayOwn } = useTaskRights();
  const { isBusy, run, outcome, dismiss } = useBulkRun();
  const changeTasks = useChangeTasks();
  const moveTasks = useMoveTasks(isProjectsPage);
  const planTasks = usePlanTasks();
  const { assigned, assign, unassign } = useAssignMany();
  // One choice serves all selects, tagged with the placeholder of the one it belongs to. Choosing
  // in one select therefore puts the others back to their placeholders, and no two selects may
  // share a placeholder.
  const [choice, setChoice] = useState<{ readonly of: string; readonly value: string }>();
  // Disables the selects and the star buttons. The people menus don't take this flag; their
  // `onPick` checks for an empty selection itself.
  const isOff = isBusy || selectedTasks.length === 0;
  // Without children the controls are there from the start, even with no task selected. With
  // children they wait for the first selected task, and stay while a step runs even if the
  // selection becomes empty meanwhile.
  const isInUse = !children || isBusy || selectedTasks.length > 0;

  // Resolves to whether the move may go ahead. It only reads the store; the writing is left to
  // `moveTasks`, which the step calls afterwards.
  const askToMove = async (ids: readonly Task['id'][], projectId: string, name: string) => {
    const { rows, moving } = planMove(store, ids, projectId);
    // With nothing to move there is nothing to confirm. The step still goes on to `moveTasks`, so
    // that tasks it refuses are reported.
    if (moving.size === 0) return true;
    // Sub-tasks that follow a moving parent without being in `moving` themselves. They count for
    // what the move loses but not for the title: one moving task with three such sub-tasks is
    // announced as one.
    const parts = store.now().tasks.filter((task) => moving.has(task.parent_task_id ?? '') && !moving.has(task.id));
    return confirmed({
      title: `Move ${counted(moving.size, 'task')} to ${name}?`,
      message: lostByMove([...[...moving.keys()].flatMap((id) => rows.get(id) ?? []), ...parts]),
      confirmLabel: 'Move',
      danger: false,
    });
  };
  // Builds one select. `stepFor` turns the chosen value and label into a step but must not start
  // the work itself, because `run` calls the step, and calls it again for a retry.
  const select = (
    placeholder: string,
    options: readonly BulkOption[],
    stepFor: (value: string, label: string) => BulkStep,
  ) => (
    <BulkSelect
      placeholder={placeholder}
      options={options}
      chosen={choice?.of === placeholder ? choice.value : undefined}
      disabled={isOff}
      onChoose={(value, label) => {
        setChoice({ of: placeholder, value });
        void run(selectedTasks, async (ids) => {
          const refusals = await stepFor(value, label)(ids);
          // `ids` are those of this run, which a retry narrows to the refused ones. With 2 of 5
          // refused the select returns to its placeholder; with 5 of 5 it keeps its value. A
          // cancelled move resolves to an empty map, so 0 < 5 clears the select too.
          if (refusals.size < ids.length) setChoice(undefined); // else it stays in view, to be tried again
          return refusals;
        });
      }}
    />
  );
  // Takes a step that is already built: for "Assign people", `assign` has updated the ticks by the
  // time this is called.
  const runOther = (step: BulkStep) => {
    setChoice(undefined); // a refused one would look as if it had been made
    return run(selectedTasks, step);
  };
  // A day stars the tasks and null unstars them; the same value picks the wording of the message.
  const plan = (day: string | null) =>
    runOther((ids) => planTasks(ids, day, (tasks) => (day ? `Starred ${tasks} for today` : `Unstarred ${tasks}`)));

  return (
    <div className="sticky top-(--app-top-offset) z-10 my-2">
      <div
        role="group"
        aria-label="Bulk edit"
        aria-busy={isBusy}
        className="flex min-h-12 items-center gap-2 overflow-x-auto rounded-control bg-primary-tint px-3 py-2 [scrollbar-width:none] max-md:-mx-3 max-md:rounded-none"
      >
        {children}
        {isInUse && (
          <>
            <span className="grid w-4 flex-none place-items-center">
              {isBusy ? <Spinner /> : children && <i className="h-5 w-px bg-field opacity-50" />}
            </span>
            {select(
              'Select one status...',
              statusLists
                .filter(({ visible }) => visible)
                .map(({ value, title, color }) => ({ value, label: title, style: tintOf(color, isDark) })),
              (status, title) => (ids) => changeTasks(ids, { status }, (tasks) => `${tasks} set to "${title}"`),
            )}
            {select(
              'Select priority...',
              TASK_PRIORITIES.map(({ value, label, color }) => ({ value, label, style: tintOf(color, isDark) })),
              (priority, label) => (ids) =>
                changeTasks(ids, { priority: priority as TaskPriority }, (tasks) => `${tasks} set to "${label}"`),
            )}
            {select(
              'Select project to move',
              projects.map((project) => {
                // `||` makes an empty colour fall back to the default as a missing one does. The
                // text colour is derived from the result, so it suits the fallback as well.
                const backgroundColor = project.client_color || DEFAULT_CLIENT_COLOR;
                const style = { backgroundColor, color: getTextColor(backgroundColor) };
                return { value: project.id, label: distinctName(project, projects), style };
              }),
              (id, name) => async (ids) => ((await askToMove(ids, id, name)) ? moveTasks(ids, id) : new Map()),
            )}
            {select(
              'Change owner...',
              Object.values(people)
                .flat()
                .filter(mayOwn)
                .map(({ id, name }) => ({ value: String(id), label: name })),
              (id, name) => (ids) => changeTasks(ids, { owner: Number(id) }, (tasks) => `${name} owns ${tasks} now`),
            )}
            {contracts.length > 0 &&
              select(
                'Assign to contract...',
                [
                  { value: NO_CONTRACT, label: 'No contract' },
                  ...contracts.map(({ id, name, type, inherited }) => ({
                    value: String(id),
                    label: `${name ?? ''}${type ? ` (${type})` : ''}${inherited ? ' — client' : ''}`,
                  })),
                ],
                (id, name) => (ids) =>
                  id === NO_CONTRACT
                    ? changeTasks(ids, { project_contract_id: null }, (tasks) => `${tasks} without a contract now`)
                    : changeTasks(ids, { project_contract_id: Number(id) }, (tasks) => `${tasks} assigned to ${name}`),
              )}
            <i className="mx-1 h-5 w-px flex-none bg-field opacity-50" />
            <BulkPeopleMenu
              Icon={UserPlus}
              label="Assign people"
              people={people}
              chosen={assigned}
              onPick={(person) => selectedTasks.length > 0 && void runOther(assign(person))}
            />
            <BulkPeopleMenu
              Icon={UserMinus}
              label="Unassign people"
              people={people}
              onPick={(person) => selectedTasks.length > 0 && void runOther(unassign(person))}
            />
            {!isGuest && (
              <>
                <HoverTooltip text="Star selected for today" className="inline-flex flex-none">
                  <button
                    type="button"
                    className={`${ROUND} border-warning-ink text-warning-ink hover:text-warning-ink`}
                    aria-label="Star selected for today"
                    disabled={isOff}
                    onClick={() => void plan(dayIn(0))}
                  >
                    <Star className="tlm-i" />
                  </button>
                </HoverTooltip>
                <HoverTooltip text="Unstar selected" className="inline-flex flex-none">
                  <button
                    type="button"
                    className={ROUND}
                    aria-label="Unstar selected"
                    disabled={isOff}
                    onClick={() => void plan(null)}
                  >
                    <StarOff className="tlm-i" />
                  </button>
                </HoverTooltip>
              </>
            )}
          </>
        )}
      </div>
      {outcome && (
        <RefusedTasks
          outcome={outcome}
          onClose={() => {
            // Drops the outcome and with it the offer to try again; the tasks stay selected.
            dismiss();
            setChoice(undefined); // the same one can be chosen again
          }}
        />
      )}
    </div>
  );
}

/**
 * Groups the people whom the owner select and both people menus offer, and regroups them only when
 * the role or one of the two lists changes. While there is no user data the role is undefined,
 * which `peopleByProject` treats like any role other than guest.
 */
function usePeople() {
  const role = useSelect('userData', (me) => me?.role);
  const companyUsers = useSelect('company_users', (users) => users);
  const projectUsers = useSelect('projectUsers', (users) => users);
  return useMemo(() => peopleByProject(role, companyUsers, projectUsers), [role, companyUsers, projectUsers]);
}
