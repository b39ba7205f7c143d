import type { SourceColumn } from '#core/records/import.ts';
import { useFieldError } from '#ui/forms/fieldErrors.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { ColumnMapper, type ColumnMapperProps } from '../mapper/ColumnMapper.tsx';
import { type ColumnMapping, findDuplicateTargets } from '../mapper/columnMapping.ts';
import { PROJECT_COLUMN_NAMES, PROJECT_CSV_COLUMNS } from './projectCsv.ts';

interface MappingStepProps {
  readonly columns: readonly SourceColumn[];
  readonly autoMapping: ColumnMapping;
  readonly mapping: ColumnMapping;
  readonly onChange: ColumnMapperProps['onChange'];
}

const HELP = Object.fromEntries(
  PROJECT_CSV_COLUMNS.flatMap((column) => ('help' in column ? [[column.name, column.help]] : [])),
);

export function MappingStep({ columns, autoMapping, mapping, onChange }: MappingStepProps) {
  const error = useFieldError('mapping', mapping);
  return (
    <>
      <p className="text-ink-2 max-md:text-12">
        Match the columns from your file to Tallowmere fields. We've guessed the obvious ones (
        <span className="font-medium text-success-ink">auto</span>) — adjust anything that's off, and set columns you
        don't need to “don't import.” Only{' '}
        <code className="rounded-chip bg-fill px-1.5 py-px font-mono text-12 font-medium">client</code> is required.
      </p>
      <ColumnMapper
        sourceColumns={columns}
        targetFields={PROJECT_COLUMN_NAMES}
        targetHelp={HELP}
        requiredField="client"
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
