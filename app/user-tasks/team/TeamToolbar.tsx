import { List, ListChecks, type LucideIcon, SlidersHorizontal, SquareKanban } from 'lucide-react';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { PeopleStrip } from './PeopleStrip.tsx';
import { TEAM_TABS, type TeamTab } from './teamAddress.ts';
import type { TeamViewMode, TeamViewState } from './useTeamView.ts';

interface TeamToolbarProps {
  readonly view: TeamViewState;
  readonly isFilterOpen: boolean;
  readonly onFilterToggle: () => void;
  readonly isSelecting: boolean;
  readonly onSelectingToggle: () => void;
}

const VIEWS: readonly (readonly [TeamViewMode, string, LucideIcon])[] = [
  ['list', 'List view', List],
  ['board', 'Board view', SquareKanban],
];

/** Whose tasks are in view, which of them, and how. */
export function TeamToolbar({
  view: { address, change, mode, setMode, ownId },
  isFilterOpen,
  onFilterToggle,
  isSelecting,
  onSelectingToggle,
}: TeamToolbarProps) {
  const isFiltered = Boolean(address.status || address.search);
  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-2 py-1">
      <PeopleStrip chosen={address.user_ids} onChoose={(user_ids) => change({ user_ids })} />
      <span className="flex-1 max-md:hidden" />
      <div role="group" aria-label="Tasks" className="tlm-segments max-md:flex-1">
        {(Object.keys(TEAM_TABS) as TeamTab[]).map((tab) => (
          <button
            key={tab}
            type="button"
            className="tlm-segment max-md:px-0!"
            aria-pressed={tab === address.tab}
            onClick={() => change({ tab, ...(tab === 'New' && { user_ids: [ownId] }) })}
          >
            {tab}
          </button>
        ))}
      </div>
      <div className="flex items-center">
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
        {VIEWS.map(([key, label, Icon]) => (
          <HoverTooltip key={key} text={label} className="inline-flex">
            <button
              type="button"
              className="tlm-btn btn-ghost btn-icon"
              aria-label={label}
              aria-pressed={key === mode}
              onClick={() => setMode(key)}
            >
              <Icon className="tlm-i" />
            </button>
          </HoverTooltip>
        ))}
      </div>
    </div>
  );
}
