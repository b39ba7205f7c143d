import { GitBranch, GitPullRequest, Repeat2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { safeLink } from '#core/lib/links.ts';
import { getTaskCategory } from '#core/lib/taskCategories.ts';
import { daysUntil } from '#core/lib/time.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { settings } from '#core/settings.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { DueBadge } from '../dueDate/DueBadge.tsx';
import { describeRecurrence } from './describeRecurrence.ts';

interface TaskBadgesProps {
  readonly task: Task;
  /** Without the due date, which the plan says already. */
  readonly isPlanned: boolean;
  /** Behind the others. */
  readonly children?: ReactNode;
}

/** What there is to know of a task besides its title, on the line below it. */
export function TaskBadges({ task, isPlanned, children }: TaskBadgesProps) {
  const isGuest = useSelect('userData', (userData) => userData?.role === 'guest_user');
  const isDeleted = Boolean(task.deleted_at);
  return (
    <div className="mt-0.5 flex min-h-5 flex-wrap items-center gap-x-3 gap-y-0.5">
      <Category task={task} />
      {!isPlanned && <DueBadge due={task.due_date} />}
      {task.num_unread_messages > 0 && <span className="tlm-badge badge-info">{task.num_unread_messages} unread</span>}
      {task.branch && (
        <span className="tlm-badge badge-plain max-w-48" title={task.branch}>
          <GitBranch className="tlm-i tlm-i-12" aria-label="Branch" />
          <span className="truncate">{task.branch}</span>
        </span>
      )}
      {task.pr && <PullRequest address={task.pr} />}
      {task.recurrence_group_id && (
        <span className="tlm-badge badge-plain">
          <Repeat2 className="tlm-i tlm-i-12" aria-label="Repeats" />
          {describeRecurrence(task)}
        </span>
      )}
      {!isDeleted && !isGuest && task.tags.length > 0 && (
        <span className="flex gap-1">
          {task.tags.map((tag) => (
            <span key={tag.id} className="tlm-badge badge-primary">
              {tag.title}
            </span>
          ))}
        </span>
      )}
      {children}
    </div>
  );
}

/** Whether a task has anything to say there; a category or the offer to add a tag alone is not worth a line. */
export function hasBadges(task: Task, project: Project | undefined): boolean {
  return (
    task.tags.length > 0 ||
    daysUntil(task.due_date) !== undefined ||
    Boolean(task.branch || task.pr || task.recurrence_group_id) ||
    task.num_unread_messages > 0 ||
    (project?.active_contracts.some(({ id }) => id === task.project_contract_id) ?? false)
  );
}

/** What a support ticket is about. */
function Category({ task: { project_id, category } }: { readonly task: Task }) {
  if (!project_id || project_id !== settings.SUPPORT_PROJECT_ID || !category || category === 'general') return null;
  const { label, color } = getTaskCategory(category);
  return (
    <HoverTooltip text={`Type: ${label}`} className="tlm-badge" style={{ color, backgroundColor: `${color}22` }}>
      {label}
    </HoverTooltip>
  );
}

function PullRequest({ address }: { readonly address: string }) {
  const number = /\/pull\/(\d+)/.exec(address)?.[1];
  return (
    <a
      href={safeLink(address)}
      target="_blank"
      rel="noreferrer"
      title={address}
      data-own-clicks=""
      className="tlm-badge badge-plain tlm-target hover:text-ink hover:underline"
    >
      <GitPullRequest className="tlm-i tlm-i-12" />
      {number ? `PR #${number}` : 'PR'}
    </a>
  );
}
