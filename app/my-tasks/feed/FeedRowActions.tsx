import { ArrowRight, Bookmark, CalendarDays, PanelRightOpen, Star, X } from 'lucide-react';
import type { MouseEvent } from 'react';
import { peopleOn } from '#components/tasks/people/taskPeople.ts';
import { sameId } from '#core/lib/sameId.ts';
import { dayIn, daysUntil } from '#core/lib/time.ts';
import type { StatusRow, Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { useCalendar } from '#ui/forms/useCalendar.ts';

/** What a row does with its task. Keep the same functions. */
export interface FeedActions {
  readonly focus: (taskId: Task['id']) => void;
  readonly open: (taskId: Task['id']) => void;
  readonly select: (taskId: Task['id']) => void;
  /** For a day, "YYYY-MM-DD". */
  readonly plan: (taskId: Task['id'], day: string) => void;
  readonly advance: (taskId: Task['id'], stage: StatusRow) => void;
  readonly toggleLater: (taskId: Task['id']) => void;
  /** Where the list is today's: takes the task off it. */
  readonly dismiss?: (taskId: Task['id']) => void;
}

interface FeedRowActionsProps {
  readonly task: Pick<Task, 'id' | 'title'>;
  readonly actions: FeedActions;
}

/** When to do a task: another time, today, tomorrow, on a day, or not today. */
export function FeedRowActions({ task: { id, title }, actions }: FeedRowActionsProps) {
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const own = useSelect('taskUsers', (rows) => peopleOn(id, rows).find((row) => sameId(row.company_user_id, me)));
  const isLater = Boolean(own?.later_at);
  /** Days; what was planned for a day that has passed is still to be done. */
  const plannedIn = daysUntil(own?.next_work_day) ?? NaN;
  /** Colours the sign of the day that the task is planned for. */
  const mark = (isPlanned: boolean) => (isPlanned ? 'feed-planned' : '');
  const calendar = useCalendar('', (day) => actions.plan(id, day));
  const { dismiss } = actions;
  const shared = { subject: title, onMouseDown: keepFocus };
  return (
    <span data-own-clicks="" className="feed-actions">
      <span className="feed-open">
        <IconButton {...shared} Icon={PanelRightOpen} label="Open task" onClick={() => actions.open(id)} />
      </span>
      <IconButton
        {...shared}
        Icon={Bookmark}
        label={isLater ? 'Saved for later — click to remove' : 'Save for later'}
        aria-pressed={isLater}
        onClick={() => actions.toggleLater(id)}
      />
      <span className={mark(plannedIn <= 0)}>
        <IconButton {...shared} Icon={Star} label="Set for today" onClick={() => actions.plan(id, dayIn(0))} />
      </span>
      <span className={mark(plannedIn === 1)}>
        <IconButton {...shared} Icon={ArrowRight} label="Move to tomorrow" onClick={() => actions.plan(id, dayIn(1))} />
      </span>
      <span className={`feed-calendar ${mark(plannedIn > 1)}`}>
        <IconButton {...shared} Icon={CalendarDays} label="Pick a date" onClick={calendar.open} />
        <input {...calendar.field} />
      </span>
      {dismiss && (
        <IconButton {...shared} Icon={X} label="Not today — remove from today's list" onClick={() => dismiss(id)} />
      )}
    </span>
  );
}

/** Opens the calendar of a row. */
export const pickDay = (row: Element | null) => row?.querySelector<HTMLElement>('.feed-calendar button')?.click();

/** A button that is pressed with the mouse leaves the focus, and with it the keys, where they are. */
export const keepFocus = (event: MouseEvent) => event.preventDefault();
