import { Clock } from 'lucide-react';
import { memo } from 'react';
import { AvatarGroup } from '#components/people/AvatarGroup.tsx';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { useProject } from '#components/projects/useProject.ts';
import { peopleOn } from '#components/tasks/people/taskPeople.ts';
import { listedTitle } from '#core/lib/listedTitle.ts';
import { PRIORITY_MARK_CLASSES, TASK_PRIORITIES } from '#core/lib/priorities.ts';
import { daysUntil, readDay } from '#core/lib/time.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

/** What the board shows of a task. */
export const KanbanCard = memo(function KanbanCard({ task }: { readonly task: Task }) {
  const project = useProject(task.project_id);
  const rows = useSelect('taskUsers', (all) => peopleOn(task.id, all));
  const people = useSelect('company_users', (all) =>
    rows.flatMap(({ company_user_id }) => all.find(({ id }) => id === company_user_id) ?? []),
  );
  const priority = TASK_PRIORITIES.find(({ value }) => value === task.priority);
  const due = readDay(task.due_date);
  useToday(); // by which a task gets late
  const isLate = (daysUntil(task.due_date) ?? 0) < 0;
  return (
    <>
      <p className="flex min-h-4.5 items-center gap-2">
        <ProjectBadge project={project} />
        {priority && (
          <HoverTooltip text={priority.label} className="inline-flex">
            <i
              role="img"
              aria-label={priority.label}
              className={`size-2.5! ${PRIORITY_MARK_CLASSES[priority.value]}`}
            />
          </HoverTooltip>
        )}
      </p>
      <p className="my-[5px] line-clamp-2 leading-[18px] font-medium wrap-anywhere">{listedTitle(task.title)}</p>
      {task.tags.length > 0 && (
        <p className="mb-1.5 flex flex-wrap gap-1">
          {task.tags.map(({ id, title }) => (
            <span key={id} className="tlm-badge h-4.5! max-w-full">
              <span className="truncate">{title}</span>
            </span>
          ))}
        </p>
      )}
      <p className="flex h-6 items-center justify-between text-11 text-ink-3">
        {due ? (
          <span className={`inline-flex items-center gap-1 ${isLate ? 'font-semibold text-danger-ink' : ''}`}>
            <Clock className="tlm-i tlm-i-12" />
            {due.format('MMM D')}
          </span>
        ) : (
          <span />
        )}
        {people.length > 0 && <AvatarGroup users={people} size="sm" most={3} />}
      </p>
    </>
  );
});
