/*
 * Shows the guessed pairing of columns and fields for correction, with a sample of each column,
 * and lets the user say how dates are written. It keeps no choices itself: they go up to the
 * caller and come back as props. Samples of money are masked where the presentation mode hides
 * that kind.
 */
import { useMemo } from 'react';
import type { ColumnMapperProps } from '#components/imports/mapper/ColumnMapper.tsx';
import type { ColumnMapping } from '#components/imports/mapper/columnMapping.ts';
import { GuessedMapping } from '#components/imports/mapper/GuessedMapping.tsx';
import { PRESENTATION_MASK, usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import type { DateStart } from '#core/lib/dayReader.ts';
import type { Table } from '#core/lib/readTable.ts';
import { DateStartChoice } from './DateStartChoice.tsx';
import { moneyInColumn, TIMER_FIELD_LABELS, TIMER_FIELDS } from './timerColumns.ts';

interface TimerMappingStepProps {
  readonly table: Table;
  readonly autoMapping: ColumnMapping;
  readonly mapping: ColumnMapping;
  readonly onChange: ColumnMapperProps['onChange'];
  readonly dateStart: DateStart;
  readonly onDateStart: (start: DateStart) => void;
}

/**
 * In characters, counted after the cells are joined; the last cell may be cut in the middle.
 */
const SAMPLE_LENGTH = 50;

/** Pairs the columns with what an entry says, and asks how its dates are written where they don't tell. */
export function TimerMappingStep({ table, dateStart, onDateStart, ...mapping }: TimerMappingStepProps) {
  // `mapping` holds the remaining props together, so the pairing itself is `mapping.mapping`.
  const { hides } = usePresentationMode();
  // Depends on the table alone. Masking comes later, at each render, because it changes with the
  // pairing and the mode.
  const columns = useMemo(() => describeColumns(table), [table]);
  return (
    <GuessedMapping
      {...mapping}
      task="Match your file's columns to timer fields."
      needs={
        <>
          <b className="font-medium text-ink">Date</b> is required, plus <b className="font-medium text-ink">Hours</b>{' '}
          (or Start/End Time).
        </>
      }
      sourceColumns={columns.map((column) =>
        moneyInColumn(column, mapping.mapping).some(hides) ? { ...column, sample: PRESENTATION_MASK } : column,
      )}
      targetFields={TIMER_FIELDS}
      targetLabels={TIMER_FIELD_LABELS}
      requiredField="date"
    >
      <DateStartChoice table={table} mapping={mapping.mapping} dateStart={dateStart} onDateStart={onDateStart} />
    </GuessedMapping>
  );
}

/** With the first cells of each, and its place where it has no name. */
function describeColumns({ columns, rows }: Table) {
  // Places count from 1, so a nameless third column becomes "Column 3".
  return columns.map(({ key, label }, at) => {
    // Blank or missing cells among the first three are dropped: "1.5", "" and "2" give "1.5, 2".
    const cells = rows.slice(0, 3).flatMap((row) => row[at]?.trim() || []);
    return { key, label: label || `Column ${at + 1}`, sample: cells.join(', ').slice(0, SAMPLE_LENGTH) };
  });
}
