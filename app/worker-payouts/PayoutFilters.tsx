import { PeriodFields } from '#components/reports/PeriodFields.tsx';
import type { Project } from '#core/records/project.ts';
import type { Period } from '#core/services/moneyReports.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';

type NamedProject = Pick<Project, 'id' | 'name'>;

export interface PayoutFilter extends Period {
  readonly project?: NamedProject;
}

interface PayoutFiltersProps {
  readonly filter: PayoutFilter;
  /** Those that the server offers. The chosen one stays, whatever it offers. */
  readonly projects: readonly NamedProject[];
  readonly onChange: (filter: PayoutFilter) => void;
}

/** Chooses the payouts by the day of their approval, and by project. */
export function PayoutFilters({ filter, projects, onChange }: PayoutFiltersProps) {
  const { from, to, project: chosen } = filter;
  const offered = chosen && !projects.some(({ id }) => id === chosen.id) ? [...projects, chosen] : projects;
  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-2 max-sm:w-full">
      <PeriodFields label="Approved:" period={filter} onChange={onChange} />
      <SelectInput
        size="sm"
        className="w-48 max-sm:w-full"
        aria-label="Project"
        value={chosen?.id ?? ''}
        onChange={({ target }) => onChange({ ...filter, project: offered.find(({ id }) => id === target.value) })}
      >
        <option value="">All projects</option>
        {offered.map(({ id, name }) => (
          <option key={id} value={id}>
            {name}
          </option>
        ))}
      </SelectInput>
      {(from || to || chosen) && (
        <button
          type="button"
          className="tlm-target text-12 text-primary-ink hover:underline"
          onClick={() => onChange({})}
        >
          Clear
        </button>
      )}
    </div>
  );
}
