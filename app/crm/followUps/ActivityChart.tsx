/*
 * Draws a narrow stacked bar for each day, scaled to the busiest one, with a summary and a legend
 * beside it. KINDS sets the order of the bar's parts, the legend and the tooltip's text alike. The
 * bars are hidden from screen readers, for whom the summary gives the number of active days.
 */
import { readDay } from '#core/lib/time.ts';
import type { LeadWorkDay } from '#core/records/lead.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface ActivityChartProps {
  readonly days: readonly LeadWorkDay[];
}

/** Pixels. */
const HEIGHT = 28;
/**
 * With a peak of 40, a single entry would be 0.7 pixels high; it is drawn with 2. A day without
 * entries gets a grey mark of the same height.
 */
const LOWEST = 2;

/** From the top. */
const KINDS = [
  { kind: 'connected', colour: 'bg-emerald-500', text: 'reached someone' },
  { kind: 'done', colour: 'bg-field', text: 'activity' },
  { kind: 'skipped', colour: 'bg-danger', text: 'skipped' },
] as const;

const totalOf = ({ done, connected, skipped }: LeadWorkDay) => done + connected + skipped;

/** What was done for leads on each of the last days. */
export function ActivityChart({ days }: ActivityChartProps) {
  if (days.length === 0) return null;
  // The busiest day fills the height. With totals of 4, 7 and 0 the peak is 7, and 2 skipped on
  // the first day take 2 / 7 of 28, which is 8 pixels.
  const peak = Math.max(1, ...days.map(totalOf));
  // A day on which steps were merely skipped counts as active too, as totalOf includes them.
  const active = days.filter((day) => totalOf(day) > 0).length;
  return (
    <div className="flex items-center gap-3 text-11 leading-[14px] text-ink-3 max-md:flex-wrap">
      <div aria-hidden="true" className="flex gap-0.5" style={{ height: HEIGHT }}>
        {days.map((day) => (
          <HoverTooltip key={day.date} text={describe(day)} className="flex w-[5px] flex-col justify-end">
            {totalOf(day) === 0 && <i className="rounded-[1px] bg-fill-strong" style={{ height: LOWEST }} />}
            {KINDS.map(
              ({ kind, colour }) =>
                day[kind] > 0 && (
                  <i
                    key={kind}
                    className={`rounded-[1px] ${colour}`}
                    style={{ height: Math.max(LOWEST, (day[kind] / peak) * HEIGHT) }}
                  />
                ),
            )}
          </HoverTooltip>
        ))}
      </div>
      <div>
        <p>
          {active} of the last {days.length} days
        </p>
        <p className="flex gap-2.5">
          {KINDS.map(({ kind, colour, text }) => (
            <span key={kind} className="flex items-center gap-1">
              <i className={`size-[7px] rounded-xs ${colour}`} />
              {text}
            </span>
          ))}
        </p>
      </div>
    </div>
  );
}

/** "Tue Nov 10 — 2 reached someone, 1 skipped" */
function describe(day: LeadWorkDay): string {
  // Kinds without a count are left out. A date that can't be read is shown as it came.
  const counts = KINDS.flatMap(({ kind, text }) => (day[kind] > 0 ? `${day[kind]} ${text}` : []));
  return `${readDay(day.date)?.format('ddd MMM D') ?? day.date} — ${counts.join(', ') || 'nothing logged'}`;
}
