/*
 * Draws the top row of the team's page: people, tabs, list tools and the switch between list and
 * board. All it shows as picked comes in through `view`. People and tab are written to the address
 * with `change`, while the switch goes through `setMode`. The remaining props pass straight on to
 * ListTools.
 */
import { List, type LucideIcon, SquareKanban } from 'lucide-react';
import type { ComponentProps } from 'react';
import { ListTools } from '#ui/browse/ListTools.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { PeopleStrip } from './PeopleStrip.tsx';
import { TEAM_TABS, type TeamTab } from './teamAddress.ts';
import type { TeamViewMode } from './teamMode.ts';
import type { TeamViewState } from './useTeamView.ts';

/**
 * `isFiltered` is left out because it is worked out below from status and search, so a caller
 * cannot pass one that disagrees.
 */
interface TeamToolbarProps extends Omit<ComponentProps<typeof ListTools>, 'isFiltered'> {
  readonly view: TeamViewState;
}

/**
 * The buttons show an icon alone, so the label serves both as the tooltip and as the name for
 * screen readers.
 */
const VIEWS: readonly (readonly [TeamViewMode, string, LucideIcon])[] = [
  ['list', 'List view', List],
  ['board', 'Board view', SquareKanban],
];

/** Whose tasks are in view, which of them, and how. */
export function TeamToolbar({ view, ...tools }: TeamToolbarProps) {
  // `ownId` is for the New tab, which also narrows the people to the user. The other tabs send the
  // tab alone, as in { tab: 'Due' }, so the people picked before are not part of that change.
  const { address, change, mode, setMode, ownId } = view;
  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-2 py-1">
      <PeopleStrip chosen={address.user_ids} onChoose={(user_ids) => change({ user_ids })} />
      <div className="ml-auto flex items-center gap-3 max-md:w-full">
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
        <div className="flex items-center gap-1 max-md:gap-0">
          <ListTools {...tools} isFiltered={Boolean(address.status || address.search)} />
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
    </div>
  );
}
