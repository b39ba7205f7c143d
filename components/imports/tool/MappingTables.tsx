import { counted } from '#core/lib/counted.ts';
import { ColumnMapper } from '../mapper/ColumnMapper.tsx';
import { findDuplicateTargets } from '../mapper/columnMapping.ts';
import { type FieldList, PROJECT_IMPORT_FIELDS, TASK_IMPORT_FIELDS } from './importFields.ts';
import type { MappedRows } from './mappedRows.ts';
import { STEP_HEADING } from './SourceStep.tsx';

interface MappingTablesProps {
  readonly toolName: string;
  readonly projects: MappedRows;
  readonly tasks: MappedRows;
  readonly onChange: (changed: { readonly projects: MappedRows } | { readonly tasks: MappedRows }) => void;
}

/** Which column fills what, for the projects and for the tasks of one file. */
export function MappingTables({ toolName, projects, tasks, onChange }: MappingTablesProps) {
  return (
    <>
      <p className="text-ink-2 max-md:text-12">
        Every column from your {toolName} export is listed below. We've matched the ones we recognized — adjust anything
        that's off, place the ones we left blank, or set a column to “don't import.” Required fields must stay mapped.
      </p>
      {projects.read.length > 0 && projects.columns.length > 0 && (
        <MappingTable
          heading="Project & client fields"
          fields={PROJECT_IMPORT_FIELDS}
          mapped={projects}
          onChange={(mapped) => onChange({ projects: mapped })}
        />
      )}
      {tasks.read.length > 0 && tasks.columns.length > 0 && (
        <MappingTable
          heading={`Task fields (${counted(tasks.read.length, 'task')})`}
          fields={TASK_IMPORT_FIELDS}
          mapped={tasks}
          onChange={(mapped) => onChange({ tasks: mapped })}
        />
      )}
    </>
  );
}

interface MappingTableProps {
  readonly heading: string;
  readonly fields: FieldList;
  readonly mapped: MappedRows;
  readonly onChange: (mapped: MappedRows) => void;
}

function MappingTable({ heading, fields, mapped, onChange }: MappingTableProps) {
  const { columns, autoMapping, mapping, lockedKeys } = mapped;
  return (
    <>
      <h3 className={STEP_HEADING}>{heading}</h3>
      <ColumnMapper
        label={heading}
        sourceColumns={columns}
        targetFields={fields.ids}
        targetLabels={fields.labels}
        requiredFields={fields.required}
        mapping={mapping}
        autoMapping={autoMapping}
        duplicateTargets={findDuplicateTargets(mapping)}
        lockedKeys={lockedKeys}
        onChange={(key, field) => onChange({ ...mapped, mapping: { ...mapping, [key]: field } })}
      />
    </>
  );
}
