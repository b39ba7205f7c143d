import { ListChecks, SlidersHorizontal } from 'lucide-react';

interface ListToolsProps {
  readonly isFilterOpen: boolean;
  /** A filter leaves something out. */
  readonly isFiltered: boolean;
  readonly onFilterToggle: () => void;
  readonly isSelecting: boolean;
  readonly onSelectingToggle: () => void;
}

/** Unfolds the filters of a list, and has its rows selected to change them together. */
export function ListTools({
  isFilterOpen,
  isFiltered,
  onFilterToggle,
  isSelecting,
  onSelectingToggle,
}: ListToolsProps) {
  return (
    <>
      <button
        type="button"
        className="tlm-btn btn-ghost relative"
        aria-label="Filters"
        aria-pressed={isFilterOpen || isFiltered}
        aria-expanded={isFilterOpen}
        onClick={onFilterToggle}
      >
        <SlidersHorizontal className="tlm-i" />
        <span className="max-md:hidden">Filters</span>
        {isFiltered && <i className="absolute top-1 right-1 size-1.5 rounded-full bg-primary-ink" />}
      </button>
      <button
        type="button"
        className="tlm-btn btn-ghost"
        aria-label="Bulk Edit"
        aria-pressed={isSelecting}
        onClick={onSelectingToggle}
      >
        <ListChecks className="tlm-i" />
        <span className="max-md:hidden">Bulk Edit</span>
      </button>
    </>
  );
}
