/*
 * Draws the bar above the list of people: tabs with their counts, the switch for guests, and the
 * buttons for adding a vendor or inviting a user. It holds no state; what is shown comes in as
 * props, and each action goes back to the caller through a callback. The ids of the tabs and their
 * panel are exported, so that the page can tie its panel to them.
 */
import { UserPlus, UserRound } from 'lucide-react';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { PageTabs } from '#ui/PageTabs.tsx';
import type { PeopleTab } from './list/shownPeople.ts';
import { VENDORS_HELP } from './vendor/vendorsHelp.ts';

interface UsersToolbarProps {
  readonly tab: PeopleTab;
  /** Null while the lists are loading. */
  readonly counts: Readonly<Record<PeopleTab, number | null | undefined>>;
  readonly onChoose: (tab: PeopleTab) => void;
  readonly showsGuests: boolean;
  /**
   * Gets the new state of the checkbox. The box is controlled, so it changes only once the caller
   * passes that state back as `showsGuests`.
   */
  readonly onShowGuests: (showsGuests: boolean) => void;
  readonly onInvite: () => void;
  readonly onAddVendor: () => void;
}

/**
 * The order here is the order on the screen. A new `PeopleTab` has to be added by hand: the type
 * of `counts` would demand an entry for it, but nothing makes this list complete.
 */
const TABS: readonly { readonly tab: PeopleTab; readonly label: string }[] = [
  { tab: 'active', label: 'Active' },
  { tab: 'inactive', label: 'Inactive' },
  { tab: 'pending', label: 'Pending Invites' },
];

/**
 * One id for all the tabs, as they share a single panel whose content changes. The element that
 * holds the list has to carry it, or the tabs point to nothing.
 */
export const PEOPLE_PANEL = 'people_panel';
/**
 * Gives "people_active" for the tab "active". The same function names the tabs below, so whoever
 * refers to a tab should call it and not build the id.
 */
export const peopleTabId = (tab: PeopleTab) => `people_${tab}`;

/** Leads through the company's people, and adds some. */
export function UsersToolbar({
  tab,
  counts,
  onChoose,
  showsGuests,
  onShowGuests,
  onInvite,
  onAddVendor,
}: UsersToolbarProps) {
  // Each tab gets its count at render time, so the labels can stay constant while the numbers are
  // still loading.
  return (
    <div className="mb-4 flex items-end gap-3 border-line max-md:flex-wrap max-md:gap-2 md:border-b">
      <PageTabs
        label="Users"
        tabs={TABS.map((entry) => ({ ...entry, count: counts[entry.tab] }))}
        shown={tab}
        onChoose={onChoose}
        panelOf={() => PEOPLE_PANEL}
        idOf={peopleTabId}
        className="max-md:flex-[1_0_100%] md:mr-auto md:border-0"
      />
      <label className="flex h-10 items-center gap-2 whitespace-nowrap max-md:order-1 max-md:flex-[1_0_100%]">
        <Checkbox checked={showsGuests} onChange={({ target }) => onShowGuests(target.checked)} />
        Show Guest
      </label>
      <HoverTooltip text={VENDORS_HELP} className="flex max-md:flex-1 md:mb-1.5">
        <button type="button" className="tlm-btn btn-secondary max-md:flex-1" onClick={onAddVendor}>
          <UserRound className="tlm-i" />
          Add Vendor
        </button>
      </HoverTooltip>
      <button type="button" className="tlm-btn btn-primary max-md:flex-1 md:mb-1.5" onClick={onInvite}>
        <UserPlus className="tlm-i" />
        Invite User
      </button>
    </div>
  );
}
