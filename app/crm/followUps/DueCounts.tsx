/*
 * Sums up the work in one line: what is due today and later, the chart of recent days, and how
 * many contacted leads have replied. Each part copes with its own data being absent: no counts
 * read as 0 due today, no activity draws no chart, and a score without contacted leads is left
 * out.
 */
import type { DueSteps } from '#core/services/sequences.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { ActivityChart } from './ActivityChart.tsx';

/** How much is due, and how the last weeks went. */
export function DueCounts({ counts, score, activity = [] }: DueSteps) {
  return (
    <div className="flex min-h-8 flex-wrap items-center gap-x-4 gap-y-2">
      <b className="text-16 font-semibold">{counts?.today ?? 0} due today</b>
      {counts && counts.upcoming > 0 && <span className="text-ink-3">{counts.upcoming} coming up</span>}
      <span className="ml-auto max-md:order-1 max-md:ml-0 max-md:w-full">
        <ActivityChart days={activity} />
      </span>
      {score && score.contacted > 0 && (
        <HoverTooltip
          text={`${score.replied} of ${score.contacted} leads started in the last ${score.days} days have replied.`}
          className="border-line pl-4 font-medium max-md:ml-auto md:border-l"
        >
          {score.replied} replied of {score.contacted}
        </HoverTooltip>
      )}
    </div>
  );
}
