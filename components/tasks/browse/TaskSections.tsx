/*
 * Splits the tasks into foldable sections and hands each to a `TaskList`, grouped once more when
 * the order is by creation or project. `sectionOf` assigns the tasks, while `folded` and `onFold`
 * leave the state of the folds with the caller. Sections that aren't due to be drawn yet are
 * replaced by empty space of their height.
 */
import { ChevronDown, ChevronRight } from 'lucide-react';
import { memo, useMemo } from 'react';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import type { ListedTask } from '#core/store/state.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import type { TaskSortKey } from '#core/tasks/taskSorts.ts';
import { useRestLater } from '#ui/hooks/useRestLater.ts';
import type { TaskGroups } from '../list/listRows.ts';
import { ROW_HEIGHT, TaskList } from '../list/TaskList.tsx';
import type { useTaskSelection } from '../list/useTaskSelection.ts';
import { ageInWords, compareDue, groupTasks, projectTitleAmong } from './groupTasks.ts';
import { TASK_SECTIONS, type TaskSection } from './taskSections.ts';
import type { FoldedSections } from './useFoldedSections.ts';
import type { PlacedSections } from './useTaskSections.ts';

interface TaskSectionsProps extends PlacedSections, FoldedSections {
  /** Those of the first level. Keep the same list while nothing changes. */
  readonly tasks: readonly ListedTask[];
  readonly sort: string;
  /** Given while tasks are being selected. */
  readonly selecting?: ReturnType<typeof useTaskSelection>['rows'] | undefined;
}

/** A list of tasks by how far they are, and in each section by their age or project where the order asks for it. */
export const TaskSections = memo(function TaskSections({
  tasks,
  sort,
  sectionOf,
  counts,
  folded,
  onFold,
  selecting,
}: TaskSectionsProps) {
  // Projects matter only for their titles in that one order. Otherwise the selector returns the
  // same constant, so a change to the projects doesn't regroup the tasks.
  const projects = useSelect('projects', (known) => (sort === 'sort-project' ? known : NO_PROJECTS));
  // `sectionOf` is a dependency, so the caller must keep the same function while nothing changes,
  // or each render filters and groups again.
  const sections = useMemo(() => {
    const group = groupingBy(sort, projects);
    return SECTIONS.flatMap((section) => {
      // Filtering keeps the order in which the tasks came; sections without tasks are left out.
      const own = tasks.filter((task) => sectionOf(task) === section);
      return own.length > 0 ? { section, count: own.length, listed: group ? group(own) : own } : [];
    });
  }, [tasks, sort, projects, sectionOf]);
  /** The section of each row, from top to bottom. */
  const rows = sections.flatMap(({ section, count }) => Array<TaskSection>(folded[section] ? 1 : count).fill(section));
  // A folded section counts as one row, its heading: one folded section and an open one with 3
  // tasks give 4 entries. The set then reduces the returned rows to the sections they belong to.
  const drawn = new Set(useRestLater(rows, ROW_HEIGHT));

  if (sections.length === 0) return <TaskList tasks={tasks} />;
  return (
    <>
      {sections.map(({ section, count, listed }) => {
        // An open section that has to wait holds `count * ROW_HEIGHT` of space, so that what
        // follows doesn't jump much; a folded one holds none. The heading prefers the number in
        // `counts` and falls back to the tasks at hand when that is zero or absent.
        const isFolded = folded[section];
        if (!drawn.has(section)) return !isFolded && <div key={section} style={{ height: count * ROW_HEIGHT }} />;
        const Chevron = isFolded ? ChevronRight : ChevronDown;
        return (
          <section key={section}>
            <h3 className={`pl-8 font-semibold max-md:pl-1 ${Array.isArray(listed) ? 'text-13' : 'text-14'}`}>
              <button
                type="button"
                className="tlm-target flex h-9 items-center gap-1.5"
                aria-expanded={!isFolded}
                onClick={() => onFold(section, !isFolded)}
              >
                <Chevron className="tlm-i text-ink-3" />
                {TASK_SECTIONS[section]} <span className="font-medium text-ink-3">({counts[section] || count})</span>
              </button>
            </h3>
            {!isFolded && <TaskList {...selecting} tasks={listed} sortType={sort as TaskSortKey} />}
          </section>
        );
      })}
    </>
  );
});

/**
 * The order of the keys in `TASK_SECTIONS` is the order of the sections on the page.
 */
const SECTIONS = Object.keys(TASK_SECTIONS) as TaskSection[];
/**
 * Must be one shared array: a new one on each call would look like a change and undo the `useMemo`
 * above.
 */
const NO_PROJECTS: readonly Project[] = [];

/** Nothing where the order needs no groups. */
function groupingBy(sort: string, projects: readonly Project[]) {
  // Takes the way to name a group and returns the function that groups a section's tasks, with
  // `compareDue` ordering those inside each group.
  const by = (nameOf: (task: Task) => string) => (tasks: readonly ListedTask[]) =>
    groupTasks(tasks, nameOf, compareDue) satisfies TaskGroups;
  if (sort === 'sort-newest' || sort === 'sort-oldest') return by(({ created_at }) => ageInWords(created_at));
  return sort === 'sort-project' ? by(projectTitleAmong(projects)) : undefined;
}
