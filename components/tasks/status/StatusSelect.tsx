/*
 * Offers the company's statuses in a plain select, with an empty value for all of them. The rows
 * come from the store, and a given project narrows them. The value in force is kept in the list
 * even where neither would offer it, since a select cannot show a value that has no option.
 */
import type { ComponentProps } from 'react';
import { tintOf } from '#core/lib/colors.ts';
import { offeredStatuses, resolveStatusRow } from '#core/lib/statuses.ts';
import type { Project } from '#core/records/project.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';

interface StatusSelectProps extends Pick<ComponentProps<typeof SelectInput>, 'size' | 'className' | 'disabled'> {
  /** Empty for all. */
  readonly status: string;
  readonly onChange: (status: string) => void;
  /** Leaves out those that the project doesn't use. */
  readonly project?: Pick<Project, 'status_list'> | undefined;
}

/** Chooses one of the company's statuses, or all. */
export function StatusSelect({ status, onChange, project, ...select }: StatusSelectProps) {
  const isDark = useSelect('dark', Boolean);
  const rows = useSelect('statusLists', (all) => all);
  // Found among all rows, not only the offered ones. A status that no row has leaves this
  // undefined, and it then gets an option of its own.
  const chosen = rows.find(({ value }) => value === status);
  // Used only to test membership by identity; the options keep the order of the store's rows.
  const offered = offeredStatuses(rows, project);
  return (
    <SelectInput
      {...select}
      aria-label="Status"
      style={chosen && tintOf(chosen.color, isDark)}
      value={status}
      onChange={({ target }) => onChange(target.value)}
    >
      <option value="">All Status</option>
      {status && !chosen && <option value={status}>{resolveStatusRow(status, rows)?.title}</option>}
      {rows
        .filter((row) => row === chosen || offered.includes(row))
        .map(({ value, title, color }) => (
          <option key={value} value={value} style={tintOf(color, isDark)}>
            {title}
          </option>
        ))}
    </SelectInput>
  );
}
