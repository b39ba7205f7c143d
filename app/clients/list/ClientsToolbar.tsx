import { Plus, SquareKanban } from 'lucide-react';
import { Link } from 'react-router';
import { MonthPicker } from '#components/contracts/month/MonthPicker.tsx';
import { StickyToolbar } from '#ui/browse/StickyToolbar.tsx';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { SearchField } from '#ui/forms/SearchField.tsx';
import type { ClientFilters } from './clientRows.ts';

interface ClientsToolbarProps {
  readonly filters: ClientFilters;
  readonly onFilter: (changes: Partial<ClientFilters>) => void;
  /** "YYYY-MM" */
  readonly month: string;
  /** The latest that can be chosen. */
  readonly current: string;
  readonly onChooseMonth: (month: string) => void;
  readonly onAdd: () => void;
}

/** Narrows the list of clients, leads through the months, and adds a client. */
export function ClientsToolbar({ filters, onFilter, month, current, onChooseMonth, onAdd }: ClientsToolbarProps) {
  return (
    <StickyToolbar>
      <div className="flex flex-wrap items-center gap-x-3 gap-y-2 pb-3 max-md:gap-x-2">
        <SearchField
          label="Search clients"
          placeholder="Search clients…"
          className="w-70 max-md:-order-2 max-md:w-full"
          text={filters.search}
          onChange={(search) => onFilter({ search })}
        />
        <label className="flex items-center gap-2 max-md:order-1 max-md:min-h-10 max-md:flex-[1_0_60%]">
          <Checkbox
            checked={filters.includesInactive}
            onChange={({ target }) => onFilter({ includesInactive: target.checked })}
          />
          Include inactive / archived
        </label>
        <div className="ml-auto flex items-center gap-3 max-md:contents">
          <span className="max-md:flex-[1_0_240px]">
            <MonthPicker month={month} current={current} onChoose={onChooseMonth} />
          </span>
          <Link to="/clients/pipeline" className="tlm-btn btn-ghost max-md:order-1">
            <SquareKanban className="tlm-i" />
            Pipeline
          </Link>
          <button type="button" className="tlm-btn btn-primary max-md:-order-1" onClick={onAdd}>
            <Plus className="tlm-i tlm-i-14" />
            Add Client
          </button>
        </div>
      </div>
    </StickyToolbar>
  );
}
