/*
 * Shows the task list in its different settings: by priority, by project, with selection, as job
 * board and as plan of the day. All the records are built once, when the module loads, and put
 * into one sample store together. The specimens don't pass these constants to the lists directly:
 * they use them to name ids, and read the present records from the store. A change made in one
 * list therefore shows in the others that hold the same task.
 */
import { TaskList } from '#components/tasks/list/TaskList.tsx';
import { useTaskSelection } from '#components/tasks/list/useTaskSelection.ts';
import { now } from '#core/lib/time.ts';
import type { TaskBlocker } from '#core/records/task.ts';
import type { ListedTask } from '#core/store/state.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { projects, resources, tags } from '#testing/samples/agency.ts';
import { sampleContract } from '#testing/samples/contract.ts';
import { ME } from '#testing/samples/person.ts';
import { sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import { SampleStore } from './SampleStore.tsx';
import type { SectionProps } from './sections.ts';
import { Specimen } from './Specimen.tsx';

/**
 * A day by the viewer's calendar, at midnight; negative numbers lie in the past.
 */
const dayIn = (days: number) => now().add(days, 'day').format('YYYY-MM-DD 00:00:00');
/**
 * A moment in UTC, unlike the days above, with its time kept. An argument of 75 gives the time
 * three days and three hours ago.
 */
const hoursAgo = (hours: number) => now().utc().subtract(hours, 'hour').format('YYYY-MM-DD HH:mm:ss');

/**
 * A task of project p1, made a day ago, unless the fields say otherwise: they are spread last and
 * override everything before them.
 */
const task = (id: string, title: string, fields: Partial<ListedTask>): ListedTask => ({
  ...sampleTask({ id, title, project_id: 'p1', created_at: hoursAgo(24) }),
  changed_status_by: ME,
  ...fields,
});

/**
 * Each task shows another mix of status, priority, due date and extras. The order counts: the
 * specimen by project takes the first and the third by position, so t1 and t3 have to keep their
 * places.
 */
const TASKS: readonly ListedTask[] = [
  task('t1', 'Rebuild the trail-finder map with clustered pins', {
    status: 'in-progress',
    priority: 'regular',
    due_date: dayIn(0),
    branch: 'task-8f21-trail-finder',
    tags: tags.slice(0, 1),
    detail: '<p>One pin for each <b>trail</b>, clustered below zoom 9.</p>',
    note: 'Ask Sam about the ferry stops',
    child_task_id: true,
    changed_status_at: hoursAgo(2),
  }),
  task('t2', 'Booking form loses the chosen dentist', {
    project_id: 'p5',
    status: 'reopened',
    priority: 'high',
    due_date: dayIn(-2),
    num_unread_messages: 3,
    files: resources.slice(0, 5),
    detail: '<p>Only on Fridays.</p>',
    owner: 1002,
  }),
  task('t3', 'Price list for the spring catalogue', {
    project_id: 'p3',
    status: 'need-info',
    priority: 'urgent',
    due_date: dayIn(5),
    project_contract_id: 3,
    note: 'Prices confirmed up to page 12',
  }),
  task('t4', 'Charter calendar: show the skipper next to each trip', {
    project_id: 'p7',
    status: 'turned-in',
    priority: 'active',
    due_date: dayIn(9),
    recurrence_group_id: 'r1',
    recurrence_type: 'after_completion',
    recurrence_interval: 2,
    recurrence_unit: 'weeks',
  }),
  task('t5', 'Choose where the retrospective photos are kept', {
    project_id: 'p4',
    priority: 'new',
    needs_direction: true,
  }),
  task('t6', 'Old banner of the winter campaign', { project_id: 'p2', deleted_at: hoursAgo(1), priority: 'low' }),
];

/**
 * Two levels below t1: t1a and t1b belong to it, and t1a1 belongs to t1a. The parents, t1 and t1a,
 * carry child_task_id. These tasks are in the store but not among the tasks handed to a list,
 * which leaves them to be found by unfolding.
 */
const SUBTASKS = [
  task('t1a', 'Cluster radius follows the zoom level', {
    parent_task_id: 't1',
    status: 'in-progress',
    priority: 'active',
    child_task_id: true,
  }),
  task('t1b', 'Keyboard path through the pins', { parent_task_id: 't1', priority: 'low' }),
  task('t1a1', 'Measure it on old phones', { parent_task_id: 't1a' }),
];

/**
 * Three cases of the budget on the job board. The first has used 12 of 40 hours, which leaves 28,
 * a share of 0.7. The second is 340 over its limit of 2000, and its headroom is 0 rather than
 * negative. The third has no budget data and is dismissed.
 */
const OFFERS = [
  task('o1', 'Translate the boat manual', {
    status: 'available',
    job_board_meta: {
      limit: 40,
      used: 12,
      unit: 'h',
      headroom_pct: 0.7,
      contract_name: 'Care',
      hours_limit: 40,
      hours_used: 12,
    },
  }),
  task('o2', 'Touch up the portraits', {
    status: 'available',
    _justClaimed: true,
    job_board_meta: {
      limit: 2000,
      used: 2340,
      unit: '$',
      headroom_pct: 0,
      contract_name: 'Care',
      hours_limit: 20,
      hours_used: 23,
    },
  }),
  task('o3', 'Label the archive', { status: 'available', is_dismissed: true, due_date: dayIn(1) }),
];

/**
 * For the plan of the day, which shows a reason with each task. The first one has a long title, a
 * note of two lines, files and unread messages, so that the narrow column has something to cope
 * with.
 */
const PLANNED = [
  task('d1', 'Send the invoice templates to print, with the new address on every page', {
    priority: 'urgent',
    due_date: dayIn(0),
    note: 'The printer closes at five.\nBring the old ones.',
    num_unread_messages: 2,
    files: resources.slice(0, 2),
    _todayReason: 'Due today',
  }),
  task('d2', 'Call the harbour master', { project_id: 'p6', status: 'in-progress', _todayReason: 'Slipped twice' }),
];

/**
 * Still waiting after 75 hours: the reply fields are null. Its task_id has to agree with the key
 * under which it is put into the store.
 */
const BLOCKER: TaskBlocker = {
  id: 1,
  task_id: 't3',
  blocker_user_id: 1003,
  blocker_label: null,
  blocker_user: { id: 1003, name: 'Ines Duarte' },
  note: 'Paper prices',
  waiting_since: hoursAgo(75),
  reply_received_at: null,
  reply_answers_question: null,
  assignee_company_user_id: null,
};

/**
 * What the store holds beyond the sample agency. Each list of tasks has to be included here, since
 * a specimen finds nothing for an id that the store lacks. Task t2 gets three people, and d1 gets
 * three records from two of the lines below. The projects are replaced by copies with the same two
 * contracts, and t3 points at the one with id 3.
 */
const MORE = {
  tasks: [...TASKS, ...SUBTASKS, ...OFFERS, ...PLANNED],
  taskUsers: [
    ...['t1', 't4', 'd1'].map((task_id) => sampleTaskUser({ task_id, next_work_day: dayIn(0) })),
    ...[1002, 1003, 1004].map((company_user_id) => sampleTaskUser({ task_id: 't2', company_user_id })),
    ...[1002, 1005].map((company_user_id) => sampleTaskUser({ task_id: 'd1', company_user_id })),
  ],
  projects: projects.map((project) => ({
    ...project,
    active_contracts: [
      sampleContract({ id: 3, name: 'Retainer 2026', type: 'retainer' }),
      sampleContract({ id: 4, name: 'By the hour', is_default: true }),
    ],
  })),
  taskBlockers: { t3: BLOCKER },
  allowedFeatures: ['commitments'],
} as const;

export default function TaskRows({ isDark }: SectionProps) {
  return (
    <SampleStore isDark={isDark} more={MORE}>
      <Specimen label="Tasks of a person; the first unfolds its sub-tasks" className="">
        <Shown of={TASKS}>{(tasks) => <TaskList tasks={tasks} sortType="sort-priority" />}</Shown>
      </Specimen>
      <Specimen label="By project" className="">
        <Shown of={TASKS}>
          {([first, , third]) => (
            <TaskList
              sortType="sort-project"
              tasks={{ 'Kestrel Outdoor - Trail Finder': [first!], 'Birch & Bloom - Online Shop': [third!] }}
            />
          )}
        </Shown>
      </Specimen>
      <Specimen label="Being selected: by key, press or dragging" className="">
        <Selected />
      </Specimen>
      <Specimen label="Job board" className="">
        <Shown of={OFFERS}>{(tasks) => <TaskList tasks={tasks} isJobBoard />}</Shown>
      </Specimen>
      <Specimen
        label="Plan of the day, in a wide and in a narrow column"
        className="grid grid-cols-[2fr_1fr] gap-6 max-md:grid-cols-1"
      >
        <Shown of={PLANNED}>{(tasks) => <TaskList tasks={tasks} todayView onSnoozeTask={nothing} />}</Shown>
        <Shown of={PLANNED}>{(tasks) => <TaskList tasks={tasks} todayView feedView onSnoozeTask={nothing} />}</Shown>
      </Specimen>
    </SampleStore>
  );
}

/**
 * A component of its own, so that the selection hook runs beneath the sample store; called in the
 * section itself, it would run outside the provider.
 */
function Selected() {
  const { rows } = useTaskSelection();
  return <Shown of={TASKS}>{(tasks) => <TaskList tasks={tasks} {...rows} />}</Shown>;
}

/**
 * Lets the plan be given a snooze callback while a snooze changes nothing here.
 */
function nothing(): void {}

/** The newest records of some of the sample tasks. */
function Shown({
  of,
  children: draw,
}: {
  /**
   * Only the ids of these are used; the fields that get drawn come from the store.
   */
  readonly of: readonly ListedTask[];
  readonly children: (tasks: readonly ListedTask[]) => React.ReactNode;
}) {
  // Keeps the order of the store, not that of the given tasks, and leaves out those no longer
  // there. The children are a function, called with the records found, so each specimen decides
  // how its list is set up.
  return draw(useSelect('tasks', (tasks) => tasks.filter(({ id }) => of.some((one) => one.id === id))));
}
