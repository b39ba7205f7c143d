import { useMemo } from 'react';
import type { ColumnMapping } from '#components/imports/mapper/columnMapping.ts';
import type { DateStart } from '#core/lib/dayReader.ts';
import type { Table } from '#core/lib/readTable.ts';
import { readDay } from '#core/lib/time.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { openDates, workDayReader } from './read/workDays.ts';

interface DateStartChoiceProps {
  readonly table: Table;
  readonly mapping: ColumnMapping;
  readonly dateStart: DateStart;
  readonly onDateStart: (start: DateStart) => void;
}

const STARTS: readonly DateStart[] = ['month', 'day'];

/** Asks for the day of a date such as "03/04/2026", if no other date of its column tells what comes first. */
export function DateStartChoice({ table, mapping, dateStart, onDateStart }: DateStartChoiceProps) {
  const at = table.columns.findIndex(({ key }) => mapping[key] === 'date');
  const example = useMemo(() => {
    const dates = table.rows.flatMap((row) => row[at]?.trim() || []);
    const [open] = openDates(dates);
    return open && { text: open, days: STARTS.map((start) => workDayReader(dates, start)(open)) };
  }, [table, at]);
  if (!example) return null;
  return (
    <label className="flex flex-wrap items-center gap-2">
      In this file, {example.text} is
      <SelectInput
        size="sm"
        className="w-auto"
        value={dateStart}
        onChange={({ target }) => onDateStart(target.value as DateStart)}
      >
        {STARTS.map((start, which) => (
          <option key={start} value={start}>
            {readDay(example.days[which])!.format('MMMM D, YYYY')}
          </option>
        ))}
      </SelectInput>
    </label>
  );
}
