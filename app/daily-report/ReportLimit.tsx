import { dayPeriod } from '#components/reports/filters/reportPeriods.ts';
import { DateFilterInput } from '#ui/forms/DateFilterInput.tsx';

interface ReportLimitProps {
  readonly id: string;
  readonly label: string;
  /** "YYYY-MM-DD", or empty. */
  readonly day: string;
  readonly isUsed: boolean;
  readonly isAnytime: boolean;
  readonly onChange: (day: string, isUsed: boolean) => void;
}

/** The first or last day of the report, which is kept while it isn't used. */
export function ReportLimit({ id, label, day, isUsed, isAnytime, onChange }: ReportLimitProps) {
  const isShown = isUsed || (day && !isAnytime);
  return (
    <DateFilterInput
      id={id}
      label={label}
      day={isShown ? day : undefined}
      onEnter={(entered) => onChange(entered, isUsed)}
      onClear={() => onChange('', isUsed)}
      use={{ isOn: isUsed, onChange: (isOn) => onChange(day || dayPeriod().startDate, isOn) }}
    />
  );
}
