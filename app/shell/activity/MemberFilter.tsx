import { Check, ChevronDown } from 'lucide-react';
import { useMemo, useState } from 'react';
import { findMembers } from '#components/people/findMembers.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { SearchPicker } from '#ui/lists/SearchPicker.tsx';
import { DropdownButton } from '#ui/overlay/DropdownButton.tsx';

interface MemberFilterProps {
  /** None: everybody. */
  readonly memberId: CompanyUser['id'] | undefined;
  readonly onSelect: (memberId: CompanyUser['id'] | undefined) => void;
}

/** Chooses whose activity is listed. */
export function MemberFilter({ memberId, onSelect }: MemberFilterProps) {
  const { company_users: members } = useAppContext().state;
  return (
    <DropdownButton
      aria-label="User"
      className="flex h-10 w-full items-center gap-2 rounded-control bg-fill-strong px-3 text-left font-medium text-ink-2"
      panelLabel="Users"
      panelClassName="tlm-menu w-[318px] max-md:w-[calc(100vw-32px)]"
      panel={(close) => (
        <MemberOptions
          members={members}
          memberId={memberId}
          onSelect={(id) => {
            close();
            onSelect(id);
          }}
          onClose={close}
        />
      )}
    >
      <span className="min-w-0 flex-1 truncate">
        {members.find(({ id }) => sameId(id, memberId))?.name ?? 'Select User'}
      </span>
      <ChevronDown className="tlm-i" />
    </DropdownButton>
  );
}

interface MemberOptionsProps extends MemberFilterProps {
  readonly members: readonly CompanyUser[];
  readonly onClose: () => void;
}

function MemberOptions({ members, memberId, onSelect, onClose }: MemberOptionsProps) {
  const [search, setSearch] = useState('');
  const viewerId = useAppContext().state.userData?.companyUser.id;
  const found = useMemo(() => findMembers(members, search, viewerId), [members, search, viewerId]);
  const entry = (name: string, isChosen: boolean) => (
    <>
      <span className="flex-1 truncate">{name}</span>
      {isChosen && <Check className="tlm-i" />}
    </>
  );
  const isChosen = ({ id }: CompanyUser) => sameId(id, memberId);
  const isEverybody = memberId === undefined;

  return (
    <SearchPicker
      label="Users"
      placeholder="Search Users"
      query={search}
      onQuery={setSearch}
      groups={useMemo(() => [{ key: '', options: found }], [found])}
      emptyText="No Company Users Available"
      isChosen={isChosen}
      onPick={({ id }) => onSelect(id)}
      none={
        found.length > 0
          ? { label: entry('All Users', isEverybody), isChosen: isEverybody, onPick: () => onSelect(undefined) }
          : undefined
      }
      onClose={onClose}
      height={300}
    >
      {(member) => entry(member.name, isChosen(member))}
    </SearchPicker>
  );
}
