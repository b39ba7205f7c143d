/*
 * Shows the statuses from the store as a tinted select box and reports the picked value to the
 * caller, who keeps it.
 */
import type { Project } from '#core/records/project.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { tintOf } from '../status/tintOf.ts';

interface StatusSelectProps {
  /** Empty for all. */
  readonly status: string;
  readonly onChange: (status: string) => void;
  /** Leaves out those that the project doesn't use. */
  readonly project?: Pick<Project, 'status_list'> | undefined;
  readonly disabled?: boolean;
}

/** Filters a list of tasks by their status. */
export function StatusSelect({ status, onChange, project, disabled }: StatusSelectProps) {
  const isDark = useSelect('dark', Boolean);
  const rows = useSelect('statusLists', (all) => all);
  // Split at commas without trimming, so entries must equal the row values exactly. A missing or
  // empty list gives undefined, which means that all visible statuses are offered.
  const used = project?.status_list ? project.status_list.split(',') : undefined;
  // The chosen row stays among the options even if it is hidden or the project doesn't use it. A
  // status that no row knows gets an option with its raw value, so the filter in force can still
  // be read.
  const chosen = rows.find(({ value }) => value === status);
  return (
    <SelectInput
      size="sm"
      className={`w-auto flex-none ${status ? 'is-filtering' : ''}`}
      aria-label="Status"
      style={chosen && tintOf(chosen.color, isDark)}
      value={status}
      disabled={disabled}
      onChange={({ target }) => onChange(target.value)}
    >
      <option value="">All Status</option>
      {status && !chosen && <option value={status}>{status}</option>}
      {rows
        .filter((row) => row === chosen || (row.visible && (!used || used.includes(row.value))))
        .map(({ value, title, color }) => (
          <option key={value} value={value} style={tintOf(color, isDark)}>
            {title}
          </option>
        ))}
    </SelectInput>
  );
}
