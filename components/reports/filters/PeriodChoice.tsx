/*
 * Offers ready-made periods as buttons and a checkbox. Each hands a whole period to onChange, so a
 * caller can merge it into its filters without working out days.
 */
import type { ReactNode } from 'react';
import { FilterCheckbox } from '#ui/forms/FilterCheckbox.tsx';
import { ANYTIME, dayPeriod, monthPeriod, type ReportPeriod } from './reportPeriods.ts';

interface PeriodChoiceProps {
  /**
   * Comes from the caller, so the tick follows the filters. Taking it away asks for the current
   * month, not for the days that stood there before Anytime.
   */
  readonly isAnytime: boolean;
  readonly onChange: (period: ReportPeriod) => void;
  /**
   * Adds a button for the day before today, between the months and the checkboxes; off unless
   * asked for.
   */
  readonly offersYesterday?: boolean;
  /** What else is ticked beside "Anytime". */
  readonly children: ReactNode;
}

/** The periods that reports are mostly asked for. */
export function PeriodChoice({ isAnytime, onChange, offersYesterday = false, children }: PeriodChoiceProps) {
  return (
    <>
      <div className="flex flex-wrap items-center gap-2">
        <button type="button" className="tlm-btn btn-secondary" onClick={() => onChange(monthPeriod(1))}>
          Last Month
        </button>
        <button type="button" className="tlm-btn btn-secondary" onClick={() => onChange(monthPeriod())}>
          This Month
        </button>
        {offersYesterday && (
          <button type="button" className="tlm-btn btn-secondary" onClick={() => onChange(dayPeriod(1))}>
            Yesterday
          </button>
        )}
      </div>
      <div className="flex min-h-8 flex-wrap items-center gap-x-3 gap-y-2 sm:gap-x-4">
        <FilterCheckbox
          id="check_anytime"
          label="Anytime"
          isChecked={isAnytime}
          onChange={(isOn) => onChange(isOn ? ANYTIME : monthPeriod())}
        />
        {children}
      </div>
    </>
  );
}
