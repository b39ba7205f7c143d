/*
 * Draws one row of the lists and picks the element around it by what a press can do. The content
 * is built once and goes into a button for a task, a link for a lead if the viewer may open that
 * page, or a plain block for the rest.
 */
import { memo, type ReactNode, useContext } from 'react';
import { Link } from 'react-router';
import { listedTitle } from '#core/lib/listedTitle.ts';
import { useMayOpen } from '#core/navigation/useMayOpen.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import type { TodayRow } from './todayRows.ts';

const LINE = 'flex min-h-[38px] w-full items-baseline gap-2 rounded-control px-2 py-2 text-left text-ink';
const PRESSED = `${LINE} hover:bg-fill hover:no-underline`;
const KINDS = { task: 'Task', commitment: 'Commit', lead: 'Lead' } as const;

/** One thing on today's plate. A task opens, a lead leads to its page. */
export const TodayLine = memo(function TodayLine({ kind, title, sub, taskId, due, isLate }: TodayRow) {
  const store = useContext(StoreContext)!;
  const mayOpenLeads = useMayOpen('/crm');
  // A long title is cut after four lines, so the whole of it is also in the title attribute. The
  // lateness only matters where a due date is given, as its colour is part of that text.
  const content: ReactNode = (
    <>
      <span className="w-11.5 flex-none text-10 leading-5 font-medium tracking-wider text-ink-3 uppercase">
        {KINDS[kind]}
      </span>
      <span className="min-w-0 flex-1 wrap-anywhere">
        <span className="line-clamp-4" title={title}>
          {listedTitle(title)}
        </span>
        {sub && <small className="block truncate text-11 text-ink-3">{sub}</small>}
      </span>
      {due && (
        <span className={`flex-none text-11 ${isLate ? 'font-semibold text-danger-ink' : 'text-ink-3'}`}>
          due {due}
        </span>
      )}
    </>
  );
  // The task id decides, not the kind, because it is what the view needs to open.
  if (taskId !== undefined) {
    const open = () => store.openView('task', taskId, 'standalone', { origin: 'today' });
    return (
      <button type="button" className={PRESSED} onClick={open}>
        {content}
      </button>
    );
  }
  // Without access to the page, a lead is still listed but can't be pressed.
  if (kind === 'lead' && mayOpenLeads) {
    return (
      <Link to="/crm" className={PRESSED}>
        {content}
      </Link>
    );
  }
  return <div className={LINE}>{content}</div>;
});
