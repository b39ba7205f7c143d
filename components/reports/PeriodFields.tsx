import { useState } from 'react';
import type { Period } from '#core/services/moneyReports.ts';
import { DateFilterInput } from '#ui/forms/DateFilterInput.tsx';

interface PeriodFieldsProps<Chosen extends Period> {
  /** What happened in the period, such as "Approved:". */
  readonly label: string;
  /** May hold more than the period, which stays. */
  readonly period: Chosen;
  readonly onChange: (period: Chosen) => void;
  /** It is one of the filters in a `FilterBar`: on one line, and what is chosen stands out. */
  readonly isFilter?: boolean;
}

/** First and last day of a report, side by side. */
export function PeriodFields<Chosen extends Period>({
  label,
  period,
  onChange,
  isFilter = false,
}: PeriodFieldsProps<Chosen>) {
  /** Counts the times that half a day was left in an empty field, which is drawn anew without it. */
  const [emptied, setEmptied] = useState(0);
  const field = (end: 'from' | 'to', name: string) => (
    <DateFilterInput
      key={`${end} ${emptied}`}
      id={`period_${end}`}
      label={name}
      isLabelHidden
      isFilter={isFilter}
      day={period[end]}
      onEnter={(day) => {
        if (day) onChange({ ...period, [end]: day });
        else if (!period[end]) setEmptied((count) => count + 1);
      }}
      onClear={() => period[end] && onChange({ ...period, [end]: undefined })}
    />
  );
  return (
    <fieldset className={`flex items-center gap-2 text-12 text-ink-2 ${isFilter ? '' : 'flex-wrap max-sm:w-full'}`}>
      <legend className="tlm-sr">{label}</legend>
      <span aria-hidden="true" className={isFilter ? '' : 'max-sm:w-full'}>
        {label}
      </span>
      {field('from', 'From')}
      <span aria-hidden="true">to</span>
      {field('to', 'To')}
    </fieldset>
  );
}
