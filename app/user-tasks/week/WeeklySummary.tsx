/*
 * Draws the card of the person's week: a header that folds it, the figures, and the standup with
 * its controls. The numbers come from `weekAnswers`, where the last answer outlives the component,
 * and the text from `useStandupDraft`, whose one result is shared by `DraftRow` and `StandupText`.
 * Either the numbers or a text is enough to show the card, unless this week was dismissed.
 */
import { ChevronDown, ChevronRight, X } from 'lucide-react';
import { useId, useState } from 'react';
import { counted } from '#core/lib/counted.ts';
import type { WeekSummary } from '#core/records/weekReview.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { dismissWeek, isWeekDismissed } from './dismissedWeek.ts';
import { DraftRow } from './DraftRow.tsx';
import { StandupText } from './StandupText.tsx';
import { useStandupDraft } from './useStandupDraft.ts';
import { askForWeek, lastWeek } from './weekAnswers.ts';
import { WeekFigures } from './WeekFigures.tsx';

/** The person's own week in numbers, and a standup that is written from it. */
export function WeeklySummary() {
  const [isDismissed, setIsDismissed] = useState(isWeekDismissed);
  // A dismissed week passes undefined in place of the request's name. Until there is data, the
  // last known answer stands in, so a person who returns to the page sees numbers at once; before
  // the first success that is undefined too.
  const { data: week = lastWeek() } = useRequest(isDismissed ? undefined : 'week', askForWeek);
  const [isOpen, setIsOpen] = useState(true);
  const standup = useStandupDraft();
  const body = useId();

  // A standup that was written stays in reach when the numbers don't come.
  if (isDismissed || (!hasWork(week) && !standup.text)) return null;

  // Asks only if the person has written in the standup. An untouched draft goes without a
  // question, as it can be drafted again.
  const dismiss = async () => {
    const isSure =
      !standup.isOwn ||
      (await confirmed({
        title: 'Hide the week and delete your standup?',
        message: 'What you wrote in it is saved nowhere else.',
        confirmLabel: 'Hide and delete',
      }));
    // Has to come before the steps below: declining leaves the week, the text and the card as they
    // were.
    if (!isSure) return;
    // Storage makes the dismissal last until `weekKey` names another week, and the state hides the
    // card now. The text has to go as well, or it would stay kept with no card to show it.
    dismissWeek();
    standup.remove();
    setIsDismissed(true);
  };

  const Chevron = isOpen ? ChevronDown : ChevronRight;
  return (
    <section aria-label="This week" className="tlm-card mb-3">
      <header className="flex h-10 items-center gap-1 pr-1.5 pl-0.5">
        <button
          type="button"
          className="tlm-btn btn-ghost bg-transparent! text-14 font-semibold text-ink"
          aria-expanded={isOpen}
          aria-controls={body}
          onClick={() => setIsOpen(!isOpen)}
        >
          <Chevron className="tlm-i" />
          This week
        </button>
        <span className="min-w-0 flex-1 truncate text-ink-3">
          {isOpen && week && week.tasks_closed_count > 0 && (
            <span className="@max-[600px]:hidden">
              {week.tasks_closed_count} closed · {week.hours_logged}h logged ·{' '}
              {counted(week.projects_touched_count, 'project')}
            </span>
          )}
        </span>
        <button
          type="button"
          className="tlm-btn btn-ghost btn-icon"
          aria-label="Dismiss this week's summary"
          title="Hide for this week"
          onClick={() => void dismiss()}
        >
          <X className="tlm-i" />
        </button>
      </header>
      {isOpen && (
        <div id={body}>
          <div className="grid grid-cols-[minmax(0,2.2fr)_1fr_1fr_auto] px-4 pb-3.5 *:border-l *:border-line *:pl-4 *:first:border-0 *:first:pl-0 @max-[1000px]:grid-cols-2 @max-[1000px]:gap-y-3">
            {hasWork(week) && <WeekFigures week={week} />}
            <DraftRow standup={standup} />
          </div>
          <StandupText standup={standup} />
        </div>
      )}
    </section>
  );
}

/**
 * One figure above zero is enough: no closed task but 2 hours logged still counts as work. The
 * cells are then drawn, while the header line stays out because it asks for closed tasks. As a
 * type guard it also rules out undefined, so `WeekFigures` can be given the week directly.
 */
const hasWork = (week: WeekSummary | undefined): week is WeekSummary =>
  week !== undefined && week.tasks_closed_count + week.hours_logged + week.projects_touched_count > 0;
