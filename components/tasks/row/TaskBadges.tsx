/*
 * Builds the line of badges below a task's title, and renders nothing when the line would have
 * nothing worth showing. The task and its known contract settle first whether there is a line;
 * after that each badge has its own condition, and some also depend on the view or on whether the
 * user is a guest. Parts that handle their own clicks carry `data-own-clicks`, which `TaskLine`
 * looks for before it takes a click as one on the row.
 */
import { GitBranch, GitPullRequest, Repeat2 } from 'lucide-react';
import { tintOf } from '#core/lib/colors.ts';
import { safeLink } from '#core/lib/links.ts';
import { sameId } from '#core/lib/sameId.ts';
import { getTaskCategory } from '#core/lib/taskCategories.ts';
import { readDay } from '#core/lib/time.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { settings } from '#core/settings.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { useIsGuest } from '../../people/useIsGuest.ts';
import { ContractChip } from '../controls/ContractChip.tsx';
import { TaskTags } from '../controls/TaskTags.tsx';
import { useKnownContracts } from '../controls/useKnownContracts.ts';
import { DueBadge } from '../dueDate/DueBadge.tsx';
import { PrStatusBadge } from '../pullRequest/PrStatusBadge.tsx';
import { describeRecurrence } from './describeRecurrence.ts';
import { TaskFaces } from './TaskFaces.tsx';

interface TaskBadgesProps {
  readonly task: Task;
  readonly project: Project | undefined;
  /** The plan says the day. */
  readonly todayView: boolean;
  /** With the people, who have no column there. */
  readonly feedView: boolean;
}

/** What there is to know of a task besides its title, on the line below it. */
export function TaskBadges({ task, project, todayView, feedView }: TaskBadgesProps) {
  const isGuest = useIsGuest();
  const contracts = useKnownContracts(task.project_id, project);
  // Only decides whether the line is worth showing: `ContractChip` gets the task and the project,
  // not this result. An id that is not among the known contracts counts as no contract.
  const contract = contracts.find(({ id }) => sameId(id, task.project_contract_id));
  const { tags, due_date, num_unread_messages: unread, branch, pr, recurrence_group_id, deleted_at } = task;
  // A category or the offer to add a tag alone is not worth a line.
  const hasDue = !todayView && readDay(due_date);
  // A task with nothing but a due date gets a line in the list and none in the day's plan. The
  // result may be a string or an object as well as a boolean, so it is good for a truth test only.
  const hasAny = tags.length > 0 || hasDue || branch || pr || unread > 0 || recurrence_group_id || contract;
  // The hooks stand above this return because React needs the same hooks on every render. The feed
  // keeps its line even without badges, since the faces are shown there.
  if (!hasAny && !feedView) return null;
  return (
    <div className={`task-badges ${todayView ? 'flex-wrap' : ''}`}>
      <Category task={task} />
      {!todayView && <DueBadge due={due_date} />}
      {unread > 0 && !feedView && <span className="tlm-badge badge-info">{unread} unread</span>}
      {branch && (
        <span className="tlm-badge badge-plain max-w-48 min-w-10 shrink" title={branch}>
          <GitBranch className="tlm-i tlm-i-12" aria-label="Branch" />
          <span className="truncate">{branch}</span>
        </span>
      )}
      {pr && <PullRequest address={pr} />}
      {pr && <PrStatusBadge taskId={task.id} address={pr} />}
      <span data-own-clicks="" className="contents">
        <ContractChip task={task} project={project} />
      </span>
      {recurrence_group_id && (
        <span className="tlm-badge badge-plain">
          <Repeat2 className="tlm-i tlm-i-12" aria-label="Repeats" />
          {describeRecurrence(task)}
        </span>
      )}
      {feedView && <TaskFaces task={task} />}
      {!deleted_at && !isGuest && (
        <span data-own-clicks="" className="contents">
          <TaskTags task={task} />
        </span>
      )}
    </div>
  );
}

/** What a support ticket is about. */
function Category({ task: { project_id, category } }: { readonly task: Task }) {
  const isDark = useSelect('dark', Boolean);
  // The first test matters when neither id is set: two undefined values would be equal, and a task
  // without a project would pass for a support ticket.
  if (!project_id || project_id !== settings.SUPPORT_PROJECT_ID || !category || category === 'general') return null;
  const { label, color } = getTaskCategory(category);
  return (
    <HoverTooltip text={`Type: ${label}`} className="tlm-badge" style={tintOf(color, isDark)}>
      {label}
    </HoverTooltip>
  );
}

function PullRequest({ address }: { readonly address: string }) {
  // Takes the digits after `/pull/`, so an address with `/pull/42/files` reads "PR #42". Without
  // such a part the number is undefined and the label is plain "PR".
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
