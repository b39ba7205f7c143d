import { useMemo } from 'react';
import { ColumnMapper, type ColumnMapperProps } from '#components/imports/mapper/ColumnMapper.tsx';
import { type ColumnMapping, findDuplicateTargets } from '#components/imports/mapper/columnMapping.ts';
import type { DateStart } from '#core/lib/dayReader.ts';
import type { Table } from '#core/lib/readTable.ts';
import { useFieldError } from '#ui/forms/fieldErrors.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { DateStartChoice } from './DateStartChoice.tsx';
import { TIMER_FIELD_LABELS, TIMER_FIELDS } from './timerColumns.ts';

interface TimerMappingStepProps {
  readonly table: Table;
  readonly autoMapping: ColumnMapping;
  readonly mapping: ColumnMapping;
  readonly onChange: ColumnMapperProps['onChange'];
  readonly dateStart: DateStart;
  readonly onDateStart: (start: DateStart) => void;
}

const SAMPLE_LENGTH = 50;

/** Pairs the columns with what an entry says, and asks how its dates are written where they don't tell. */
export function TimerMappingStep({ table, mapping, autoMapping, onChange, ...dates }: TimerMappingStepProps) {
  const error = useFieldError('mapping', mapping);
  const columns = useMemo(() => describeColumns(table), [table]);
  return (
    <>
      <p className="text-ink-2 max-md:text-12">
        Match your file's columns to timer fields. We've guessed the obvious ones (
        <span className="font-medium text-success-ink">auto</span>) — adjust anything that's off, and set columns you
        don't need to “don't import.” <b className="font-medium text-ink">Date</b> is required, plus{' '}
        <b className="font-medium text-ink">Hours</b> (or Start/End Time).
      </p>
      <DateStartChoice table={table} mapping={mapping} {...dates} />
      <ColumnMapper
        sourceColumns={columns}
        targetFields={TIMER_FIELDS}
        targetLabels={TIMER_FIELD_LABELS}
        requiredField="date"
        mapping={mapping}
        autoMapping={autoMapping}
        duplicateTargets={findDuplicateTargets(mapping)}
        onChange={onChange}
      />
      <div data-field="mapping" className="contents">
        {error && <FailureNotice className="flex-none">{error}</FailureNotice>}
      </div>
    </>
  );
}

/** With the first cells of each, and its place where it has no name. */
function describeColumns({ columns, rows }: Table) {
  return columns.map(({ key, label }, at) => {
    const cells = rows.slice(0, 3).flatMap((row) => row[at]?.trim() || []);
    return { key, label: label || `Column ${at + 1}`, sample: cells.join(', ').slice(0, SAMPLE_LENGTH) };
  });
}
