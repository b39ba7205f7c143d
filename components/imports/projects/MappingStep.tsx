/*
 * Draws the step where the columns of a chosen file are paired with project fields. It holds no
 * state: the guessed and the current pairing pass through to `GuessedMapping` as they came, and
 * changes leave through `onChange`.
 */
import type { SourceColumn } from '#core/records/import.ts';
import type { ColumnMapperProps } from '../mapper/ColumnMapper.tsx';
import type { ColumnMapping } from '../mapper/columnMapping.ts';
import { GuessedMapping } from '../mapper/GuessedMapping.tsx';
import { PROJECT_COLUMN_NAMES, PROJECT_CSV_COLUMNS } from './projectCsv.ts';

interface MappingStepProps {
  readonly columns: readonly SourceColumn[];
  readonly autoMapping: ColumnMapping;
  readonly mapping: ColumnMapping;
  readonly onChange: ColumnMapperProps['onChange'];
}

/**
 * Help texts by field name, built once. The `in` test is needed because `as const` gives entries
 * without a `help` no such key in their type.
 */
const HELP = Object.fromEntries(
  PROJECT_CSV_COLUMNS.flatMap((column) => ('help' in column ? [[column.name, column.help]] : [])),
);

export function MappingStep({ columns, ...mapping }: MappingStepProps) {
  return (
    <GuessedMapping
      {...mapping}
      task="Match the columns from your file to Tallowmere fields."
      needs={
        <>
          Only <code className="rounded-chip bg-fill px-1.5 py-px font-mono text-12 font-medium">client</code> is
          required.
        </>
      }
      sourceColumns={columns}
      targetFields={PROJECT_COLUMN_NAMES}
      targetHelp={HELP}
      requiredField="client"
    />
  );
}
