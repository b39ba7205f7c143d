import { Check } from 'lucide-react';
import { useMemo, type ReactElement } from 'react';
import { sameId, type Id } from '#core/lib/sameId.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { SearchPicker } from '#ui/lists/SearchPicker.tsx';
import { findMembers } from './findMembers.ts';
import { UserAvatar, type AvatarPerson } from './UserAvatar.tsx';

export interface PickerMember extends AvatarPerson {
  readonly id: Id;
}

/** From a heading to the people under it. */
export type MemberGroups<Member> = Readonly<Record<string, readonly Member[]>>;

/** What is offered, and what a pick does. */
export type MemberChoice<Member extends PickerMember> = {
  /** Keep the same ones while nothing changes. */
  readonly users: MemberGroups<Member> | readonly Member[];
  /** Whether groups have their headings. */
  readonly isGroup?: boolean;
  readonly checked?: Id | readonly Id[] | null;
  readonly multiSelect?: boolean;
} & (
  | { readonly emptyLabel?: undefined; readonly onSelectItem: (member: Member) => void }
  | {
      /** A first row that stands for nobody. */
      readonly emptyLabel: string | ReactElement;
      readonly onSelectItem: (member: Member | undefined) => void;
    }
);

type MemberMenuProps<Member extends PickerMember> = MemberChoice<Member> & {
  readonly search: string;
  readonly onSearch: (text: string) => void;
  readonly onClose: () => void;
};

/** The searchable list of a `MemberPicker`. */
export function MemberMenu<Member extends PickerMember>({
  users,
  isGroup = true,
  checked,
  multiSelect = true,
  emptyLabel,
  onSelectItem,
  search,
  onSearch,
  onClose,
}: MemberMenuProps<Member>) {
  const viewerId = useAppContext().state.userData?.companyUser.id;
  const groups = useMemo(() => {
    const lists: MemberGroups<Member> = users instanceof Array ? { '': users } : users;
    return Object.entries(lists)
      .map(([title, members]) => ({
        key: title,
        title: (isGroup && title) || undefined,
        options: findMembers(members, search, viewerId),
      }))
      .filter(({ options }) => options.length > 0);
  }, [users, isGroup, search, viewerId]);
  const chosen = [checked].flat();
  const isChosen = ({ id }: Member) => chosen.some((one) => sameId(one, id));

  return (
    <SearchPicker
      label="Members"
      placeholder="Search Member"
      query={search}
      onQuery={onSearch}
      groups={groups}
      emptyText="No members found"
      isChosen={isChosen}
      onPick={onSelectItem}
      isMultiple={multiSelect}
      none={emptyLabel === undefined ? undefined : { label: emptyLabel, onPick: () => onSelectItem(undefined) }}
      onClose={onClose}
      height={300}
      focusAfterMs={300}
    >
      {(member) => (
        <>
          <UserAvatar user={member} size="sm" showTooltip={false} aria-hidden />
          <span className="flex-1 truncate" title={member.name}>
            {member.name}
          </span>
          {isChosen(member) && <Check className="tlm-i" />}
        </>
      )}
    </SearchPicker>
  );
}
