/*
 * Lets people pair the columns of an export with the fields of projects and of tasks, in up to two
 * tables. Nothing is stored here: a choice leaves through onChange as a new MappedRows under the
 * key projects or tasks, and shows once the caller hands it back. The finished task list comes
 * along as well, so that due dates which couldn't be read are reported at the due_date field.
 */
import { counted } from '#core/lib/counted.ts';
import { ColumnMapper, type ColumnMapperProps } from '../mapper/ColumnMapper.tsx';
import { findDuplicateTargets } from '../mapper/columnMapping.ts';
import type { ListedTask } from './listTasks.ts';
import type { MappedRows } from './mappedRows.ts';
import { STEP_HEADING } from './SourceStep.tsx';

interface MappingTablesProps {
  readonly toolName: string;
  readonly projects: MappedRows;
  readonly tasks: MappedRows;
  /** As they would be imported. */
  readonly listed: readonly ListedTask[];
  /**
   * Carries one of the two tables, so the receiver can spread it over what it holds without
   * touching the other.
   */
  readonly onChange: (changed: { readonly projects: MappedRows } | { readonly tasks: MappedRows }) => void;
}

/** Which column fills what, for the projects and for the tasks of one file. */
export function MappingTables({ toolName, projects, tasks, listed, onChange }: MappingTablesProps) {
  // Tasks whose date was read, or that have none, add nothing here. The length gives the count at
  // due_date and the first text serves as the example in the hint.
  const unread = listed.flatMap(({ unreadDue }) => unreadDue ?? []);
  return (
    <>
      <p className="text-ink-2 max-md:text-12">
        Every column from your {toolName} export is listed below. We've matched the ones we recognized — adjust anything
        that's off, place the ones we left blank, or set a column to “don't import.” Required fields must stay mapped.
      </p>
      {projects.read.length > 0 && projects.columns.length > 0 && (
        <MappingTable
          heading="Project & client fields"
          mapped={projects}
          onChange={(mapped) => onChange({ projects: mapped })}
        />
      )}
      {tasks.read.length > 0 && tasks.columns.length > 0 && (
        <MappingTable
          heading={`Task fields (${counted(tasks.read.length, 'task')})`}
          mapped={tasks}
          faults={unread.length > 0 ? { due_date: `${unread.length} not read` } : undefined}
          faultHint={`Such as “${unread[0]}”. These tasks are imported without a due date.`}
          onChange={(mapped) => onChange({ tasks: mapped })}
        />
      )}
    </>
  );
}

interface MappingTableProps {
  readonly heading: string;
  readonly mapped: MappedRows;
  readonly faults?: ColumnMapperProps['targetFaults'];
  readonly faultHint?: string;
  readonly onChange: (mapped: MappedRows) => void;
}

function MappingTable({ heading, mapped, faults, faultHint, onChange }: MappingTableProps) {
  // The autoMapping must stay as first guessed while mapping changes: applyImportMapping clears
  // the fields named in it, so a value the server filled in goes away when its column is unset.
  // Setting column “1” to client_city replaces that one key of mapping. Two columns may share a
  // field meanwhile; they are marked through duplicateTargets.
  const { fields, columns, autoMapping, mapping, lockedKeys } = mapped;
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
        targetFaults={faults}
        faultHint={faultHint}
        onChange={(key, field) => onChange({ ...mapped, mapping: { ...mapping, [key]: field } })}
      />
    </>
  );
}
