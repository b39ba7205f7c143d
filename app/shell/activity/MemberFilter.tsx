import { Check, ChevronDown, X } from 'lucide-react';
import { useId, useMemo, useRef, useState } from 'react';
import { findMembers } from '#components/people/findMembers.ts';
import { DEFAULT_CLIENT_COLOR, getTextColor } from '#core/lib/colors.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useHighlight } from '#ui/forms/useHighlight.ts';
import { OptionList } from '#ui/lists/OptionList.tsx';
import { OptionSearch } from '#ui/lists/OptionSearch.tsx';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';

interface MemberFilterProps {
  /** None: everybody. */
  readonly memberId: CompanyUser['id'] | undefined;
  readonly onSelect: (memberId: CompanyUser['id'] | undefined) => void;
}

const EVERYBODY = { id: '', name: 'All Users' } as const;

/** Chooses whose activity is listed. */
export function MemberFilter({ memberId, onSelect }: MemberFilterProps) {
  const { company_users: members } = useAppContext().state;
  const [isOpen, setIsOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const panelId = useId();
  return (
    <>
      <button
        ref={trigger}
        type="button"
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        aria-controls={panelId}
        className="flex h-10 w-full items-center gap-2 rounded-control px-3 text-left font-medium"
        style={{ backgroundColor: DEFAULT_CLIENT_COLOR, color: getTextColor(DEFAULT_CLIENT_COLOR) }}
        onClick={() => setIsOpen(!isOpen)}
      >
        <span className="min-w-0 flex-1 truncate">
          {members.find(({ id }) => sameId(id, memberId))?.name ?? 'Select User'}
        </span>
        <ChevronDown className="tlm-i" />
      </button>
      <Dropdown
        isOpen={isOpen}
        id={panelId}
        label="Users"
        trigger={trigger}
        className="tlm-menu w-[318px] max-md:w-[calc(100vw-32px)]"
        onClose={() => setIsOpen(false)}
      >
        <MemberOptions
          members={members}
          memberId={memberId}
          onSelect={(id) => {
            setIsOpen(false);
            onSelect(id);
          }}
          onClose={() => setIsOpen(false)}
        />
      </Dropdown>
    </>
  );
}

interface MemberOptionsProps extends MemberFilterProps {
  readonly members: readonly CompanyUser[];
  readonly onClose: () => void;
}

function MemberOptions({ members, memberId, onSelect, onClose }: MemberOptionsProps) {
  const listId = useId();
  const [search, setSearch] = useState('');
  const viewerId = useAppContext().state.userData?.companyUser.id;
  const options = useMemo(() => {
    const found = findMembers(members, search, viewerId);
    return found.length > 0 ? [EVERYBODY, ...found] : [];
  }, [members, search, viewerId]);
  const groups = useMemo(() => [{ key: '', options }], [options]);
  const pick = ({ id }: (typeof options)[number]) => onSelect(id === '' ? undefined : id);
  const { highlighted, setHighlighted, onKeyDown } = useHighlight(options.length, (at) => pick(options[at]!));
  return (
    <>
      <div className="tlm-menu-head">
        <OptionSearch
          placeholder="Search Users"
          value={search}
          onChange={(text) => {
            setSearch(text);
            setHighlighted(text ? 1 : 0); // a search highlights its first member, not "Everybody"
          }}
          onKeyDown={onKeyDown}
          listId={listId}
          highlighted={highlighted}
          focusAfterMs={150}
        />
        <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label="Close" onClick={onClose}>
          <X className="tlm-i" />
        </button>
      </div>
      <OptionList
        id={listId}
        label="Users"
        groups={groups}
        emptyText="No Company Users Available"
        isChosen={({ id }) => sameId(id, memberId ?? EVERYBODY.id)}
        onPick={pick}
        highlighted={highlighted}
        onHighlight={setHighlighted}
        height={300}
      >
        {({ id, name }) => (
          <>
            <span className="flex-1 truncate">{name}</span>
            {sameId(id, memberId ?? EVERYBODY.id) && <Check className="tlm-i" />}
          </>
        )}
      </OptionList>
    </>
  );
}
