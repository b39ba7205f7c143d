/*
 * Draws a bar for each day it is given, as high as the hours that sumWork counts for it at one
 * shared moment. The most hours of a day set the top of the scale through chartTop, and lines and
 * bars are both placed by that scale, so they agree. Which day is chosen is kept by the caller: a
 * click hands a date to onChoose, and the bar whose date equals chosen is marked.
 */
import { readDay } from '#core/lib/time.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { useMoneyText } from '../../presentation/useMoneyText.ts';
import { useClock } from '../useClock.ts';
import { chartTop } from './chartTop.ts';
import { sumWork } from './sumWork.ts';
import type { WorkedDay } from './workedDays.ts';

interface WorkedDaysChartProps {
  readonly days: readonly WorkedDay[];
  /** "YYYY-MM-DD" */
  readonly chosen: string;
  /**
   * Gets the date of the bar that was clicked, also when that day is chosen already.
   */
  readonly onChoose: (day: string) => void;
}

/** Pixels from the top line to the ground line, and from there to the bottom, where the names of the days stand. */
const HEIGHT = 90;
/**
 * With HEIGHT this makes 112 of the 128 pixels that h-32 has at the usual root size; the other 16
 * leave room for the number above the highest bar.
 */
const GROUND = 22;

/** The hours worked on each of the last days. A bar leads to its day. */
export function WorkedDaysChart({ days, chosen, onChoose }: WorkedDaysChartProps) {
  const moneyText = useMoneyText();
  const moment = useClock(days.some(({ timers }) => timers.some(({ status }) => status === 'running')));
  const bars = days.map(({ date, isToday, timers }) => {
    const { seconds, pay } = sumWork(timers, moment);
    const name = isToday ? 'Tod' : readDay(date)?.format('ddd');
    return { date, name, hours: seconds / 3600, pay: moneyText(pay, 'workerRate') };
  });
  // At least 2, also for days without work or no days at all, where Math.max gives -Infinity; so
  // the divisions by it below never divide by zero. With 7.5 hours at most it is 8, and the lines
  // stand at 0, 4 and 8.
  const top = chartTop(Math.max(...bars.map(({ hours }) => hours)));

  return (
    <div className="relative h-32 font-num text-10 text-ink-3">
      {[0, top / 2, top].map((hours) => (
        <div
          key={hours / top}
          className="absolute inset-x-0 flex h-0 items-center gap-2"
          style={{ bottom: GROUND + (HEIGHT * hours) / top }}
        >
          <span className="w-3.5 shrink-0 text-right">{hours}</span>
          <span className="flex-1 border-t border-line" />
        </div>
      ))}
      <div className="absolute inset-y-0 right-0 left-[22px] flex">
        {bars.map(({ date, name, hours, pay }) => {
          const isChosen = date === chosen;
          // Six hours under a top of 8 are 90 * 6 / 8 = 67.5 pixels. The height takes the exact
          // hours; only the text is rounded.
          const height = (HEIGHT * hours) / top;
          const worked = hours.toFixed(1);
          return (
            <HoverTooltip
              key={date}
              className="flex-1"
              text={
                <>
                  <b className="font-semibold">{date}</b>
                  {`\nTime: ${worked}\nEarned: ${pay}`}
                </>
              }
            >
              <button
                type="button"
                className="group relative size-full rounded-chip hover:text-ink"
                aria-label={`${name} ${date}: ${worked} hours, ${pay}`}
                aria-pressed={isChosen}
                onClick={() => onChoose(date)}
              >
                <span
                  className={`absolute left-1/2 w-6 -translate-x-1/2 rounded-t-[3px] ${isChosen ? 'bg-primary-bright forced-colors:bg-[Highlight]' : 'bg-[#49494b] forced-colors:bg-[CanvasText]'}`}
                  style={{ bottom: GROUND, height }}
                />
                <span
                  className="absolute left-1/2 -translate-x-1/2 bg-surface px-0.5 leading-3 font-medium text-ink-2"
                  style={{ bottom: GROUND + height + 2 }}
                >
                  {worked}
                </span>
                <span className={`absolute inset-x-0 bottom-0 ${isChosen ? 'font-semibold text-primary-ink' : ''}`}>
                  {name}
                </span>
              </button>
            </HoverTooltip>
          );
        })}
      </div>
    </div>
  );
}
