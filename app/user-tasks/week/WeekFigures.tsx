/*
 * Lays out the week's numbers as three cells: closed tasks with the first few titles, hours
 * logged, and the project that took the most time. It returns a fragment because the cells are
 * placed directly in the grid of `WeeklySummary`, next to the draft row. It keeps no state and
 * draws whatever week it is given.
 */
import { counted } from '#core/lib/counted.ts';
import { projectLetters } from '#core/lib/names.ts';
import type { ClosedTask, WeekSummary } from '#core/records/weekReview.ts';

const SHOWN = 3;

/** What was closed, how long that took, and where most of the time went. */
export function WeekFigures({ week }: { readonly week: WeekSummary }) {
  // A missing list counts as empty: the number of closed tasks is still shown, without titles
  // below it.
  const shown = (week.tasks_closed ?? []).slice(0, SHOWN);
  // Counted from the total and not from the length of the list, so it holds even if the list has
  // fewer entries than were closed. With 5 closed and 3 shown it is 2, and the third row ends in
  // "+2 more". With no rows there is nothing to carry that note.
  const others = week.tasks_closed_count - shown.length;
  return (
    <>
      <div className="flex gap-x-6 gap-y-1 @max-[1000px]:col-span-full @max-[600px]:flex-col">
        <Figure>{week.tasks_closed_count} closed</Figure>
        <ul className="min-w-0 text-12 leading-[18px]">
          {shown.map((task, at) => (
            <li key={task.id} className="flex gap-2">
              <ProjectTag {...task} />
              <span className="truncate">{task.title}</span>
              {at === shown.length - 1 && others > 0 && <span className="flex-none text-ink-3">+{others} more</span>}
            </li>
          ))}
        </ul>
      </div>
      <div className="@max-[1000px]:border-0! @max-[1000px]:pl-0!">
        <Figure>{week.hours_logged}h logged</Figure>
        <p className="text-12 text-ink-3">across {counted(week.projects_touched_count, 'project')}</p>
      </div>
      <div className="min-w-0">
        <Figure>{week.top_project?.name || '—'}</Figure>
        {week.top_project && <p className="text-12 text-ink-3">top project · {week.top_project.hours}h</p>}
      </div>
    </>
  );
}

function Figure({ children }: { readonly children: React.ReactNode }) {
  return <p className="truncate text-16 leading-6 font-semibold">{children}</p>;
}

function ProjectTag({ project_acronym, project_name }: ClosedTask) {
  // The acronym and the name both go in, as either may be null. The test has "Kes" become KES, and
  // "Shop care" without an acronym become SHOP.
  const tag = projectLetters({ name: project_name ?? '', acronym: project_acronym }, 4);
  // A task with neither gets no tag, so its title starts the row.
  if (!tag) return null;
  return (
    <abbr
      title={project_name ?? undefined}
      className="min-w-7 flex-none truncate text-[10px] tracking-wide text-ink-3 no-underline"
    >
      {tag.toUpperCase()}
    </abbr>
  );
}
