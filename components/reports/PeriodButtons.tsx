import { dayPeriod, monthPeriod, type ReportPeriod } from './reportPeriods.ts';

interface PeriodButtonsProps {
  readonly onChange: (period: ReportPeriod) => void;
  readonly offersYesterday?: boolean;
}

/** The periods that reports are mostly asked for. */
export function PeriodButtons({ onChange, offersYesterday = false }: PeriodButtonsProps) {
  return (
    <div className="flex items-center gap-2">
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
  );
}
