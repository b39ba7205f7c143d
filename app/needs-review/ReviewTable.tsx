import { lightenColor, readableInk } from '#core/lib/colors.ts';
import type { TaskInReview } from '#core/records/task.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { waitingTime } from './waitingTime.ts';

const NONE = <span className="text-ink-3">—</span>;

/** In the order of the server. A click anywhere on a line opens its task. On phones the facts stand below the title. */
export function ReviewTable({ tasks }: { readonly tasks: readonly TaskInReview[] }) {
  const { openView } = useAppContext();
  return (
    <div className="tlm-card overflow-x-auto">
      <table className="tlm-table">
        <thead className="max-md:sr-only">
          <tr>
            <th>Task</th>
            <th>Project</th>
            <th>Client</th>
            <th>Stage</th>
            <th>Waiting for</th>
            <th className="is-num">Waiting</th>
          </tr>
        </thead>
        <tbody>
          {tasks.map((task) => {
            const waiting = waitingTime(task.days_in_stage);
            return (
              <tr
                key={task.id}
                className="relative max-md:flex max-md:flex-wrap max-md:gap-x-3 max-md:gap-y-1 max-md:border-b max-md:border-line max-md:px-3 max-md:py-2.5 max-md:last:border-0 max-md:*:border-0 max-md:*:p-0"
              >
                <td className="max-w-90 max-md:-order-2 max-md:max-w-none max-md:basis-[calc(100%-80px)]">
                  <button
                    type="button"
                    className="-my-0.5 text-left text-13 font-medium wrap-anywhere after:absolute after:inset-0"
                    onClick={() => openView('task', task.id, 'standalone')}
                  >
                    {task.title || 'Untitled task'}
                  </button>
                </td>
                <td>{task.project_name || NONE}</td>
                <td>{task.client_name || NONE}</td>
                <td>
                  <StageBadge task={task} />
                </td>
                <td>{task.assignees.join(', ') || <span className="text-ink-3">Unassigned</span>}</td>
                <td className={`is-num max-md:-order-1 max-md:w-17 ${waiting.className}`}>{waiting.text}</td>
              </tr>
            );
          })}
        </tbody>
      </table>
    </div>
  );
}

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
