/*
 * Renders a row of buttons to choose one year or "all". It holds no state: the caller passes the
 * chosen year and hears of each click.
 */
import type { ReactNode } from 'react';

interface YearSegmentsProps<Year> {
  /** "all" among them. */
  readonly years: readonly Year[];
  /**
   * Compared strictly, so the number of a year and the same year as text don't match.
   */
  readonly chosen: Year;
  readonly onChoose: (year: Year) => void;
  /** Stands beside a year. */
  readonly mark?: (year: Year) => ReactNode;
}

/** Chooses a year. Those without room are scrolled to. */
export function YearSegments<Year extends string | number>({ years, chosen, onChoose, mark }: YearSegmentsProps<Year>) {
  // The padding makes up for the negative margin: the buttons keep their place, while the
  // scrolling box, which clips its content, leaves some room around them.
  return (
    <div className="-m-1 min-w-0 overflow-x-auto p-1 [scrollbar-width:none]">
      <div role="group" aria-label="Year" className="tlm-segments">
        {years.map((year) => (
          <button
            key={year}
            type="button"
            className="tlm-segment"
            aria-pressed={year === chosen}
            onClick={() => onChoose(year)}
          >
            {year === 'all' ? 'All' : year}
            {mark?.(year)}
          </button>
        ))}
      </div>
    </div>
  );
}
