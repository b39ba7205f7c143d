/*
 * Shows a round button that opens a searchable member menu, and passes each picked person to the
 * caller. Only the open state and the search text live here; who is ticked comes from the caller,
 * so a tick changes only when `chosen` does.
 */
import type { LucideIcon } from 'lucide-react';
import { useRef, useState } from 'react';
import type { CompanyUser } from '#core/records/person.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { MemberMenu, type MemberGroups } from '../../people/MemberMenu.tsx';
import { ROUND } from './round.ts';

interface BulkPeopleMenuProps {
  readonly Icon: LucideIcon;
  readonly label: string;
  readonly people: MemberGroups<CompanyUser>;
  /** Ids of those who are ticked. */
  readonly chosen?: readonly CompanyUser['id'][];
  /**
   * Called once for each pick, and nothing here closes the menu afterwards. The caller decides
   * what a pick means, also for someone already ticked.
   */
  readonly onPick: (person: CompanyUser) => void;
}

/** Puts people on the selected tasks, or takes them off; it stays open for the next one. */
export function BulkPeopleMenu({ Icon, label, people, chosen, onPick }: BulkPeopleMenuProps) {
  const [isOpen, setIsOpen] = useState(false);
  const [search, setSearch] = useState('');
  const trigger = useRef<HTMLButtonElement>(null);
  // Every way of closing must go through here, since it also empties the search; otherwise the
  // menu would reopen still filtered by the old text.
  const close = () => {
    setIsOpen(false);
    setSearch('');
  };
  return (
    <>
      <HoverTooltip text={label} className="inline-flex flex-none">
        <button
          ref={trigger}
          type="button"
          className={ROUND}
          aria-label={label}
          aria-haspopup="dialog"
          aria-expanded={isOpen}
          onClick={() => (isOpen ? close() : setIsOpen(true))}
        >
          <Icon className="tlm-i" />
        </button>
      </HoverTooltip>
      <Dropdown isOpen={isOpen} label={label} trigger={trigger} className="tlm-menu w-[250px]" onClose={close}>
        <MemberMenu
          users={people}
          checked={chosen}
          search={search}
          onSearch={setSearch}
          onSelectItem={onPick}
          onClose={close}
        />
      </Dropdown>
    </>
  );
}
