import { lightenColor, readableInk } from '#core/lib/colors.ts';
import type { TaskInReview } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import type { Column } from '#ui/lists/column.ts';
import { waitingTime } from './waitingTime.ts';

const NONE = <span className="text-ink-3">—</span>;

/** What is told of each task that waits. */
export const waitingColumns: readonly Column<TaskInReview>[] = [
  {
    head: 'Task',
    onPhone: 'title',
    cell: ({ title }, open) => (
      <button type="button" className="-my-0.5 text-left text-13 font-medium wrap-anywhere md:max-w-84" onClick={open}>
        {title || 'Untitled task'}
      </button>
    ),
  },
  { head: 'Project', cell: ({ project_name }) => project_name || NONE },
  { head: 'Client', cell: ({ client_name }) => client_name || NONE },
  { head: 'Stage', cell: (task) => <StageBadge task={task} /> },
  {
    head: 'Waiting for',
    cell: ({ assignees }) => assignees.join(', ') || <span className="text-ink-3">Unassigned</span>,
  },
  {
    head: 'Waiting',
    kind: 'number',
    onPhone: 'key',
    cell: ({ days_in_stage }) => {
      const { text, className } = waitingTime(days_in_stage);
      return <span className={className}>{text}</span>;
    },
  },
];

function StageBadge({ task }: { readonly task: TaskInReview }) {
  const isDark = useSelect('dark', (dark) => dark);
  const { stage_title, stage_color, status } = task;
  const ground = lightenColor(stage_color, 0.87, isDark);
  return (
    <span
      className="tlm-badge"
      style={stage_color ? { backgroundColor: ground, color: readableInk(stage_color, ground) } : undefined}
    >
      {stage_title || status}
    </span>
  );
}
