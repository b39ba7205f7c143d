import { Check, X } from 'lucide-react';
import { useId, useMemo, type KeyboardEvent, type ReactElement } from 'react';
import { sameId, type Id } from '#core/lib/sameId.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useHighlight } from '#ui/forms/useHighlight.ts';
import { OptionList } from '#ui/lists/OptionList.tsx';
import { OptionSearch } from '#ui/lists/OptionSearch.tsx';
import { isComposing } from '#ui/overlay/useEscape.ts';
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

const HEIGHT = 300;
const EMPTY_ROW_HEIGHT = 32;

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
  const listId = useId();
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
  const members = useMemo(() => groups.flatMap(({ options }) => options), [groups]);
  const { highlighted, setHighlighted, onKeyDown } = useHighlight(members.length, (at) => onSelectItem(members[at]!));
  const chosen = [checked].flat();
  const isChosen = ({ id }: Member) => chosen.some((one) => sameId(one, id));

  const onSearchKey = (event: KeyboardEvent) => {
    if (event.key !== 'Escape' || isComposing(event.nativeEvent)) return onKeyDown(event);
    event.preventDefault(); // the dialog around it stays
    onSearch('');
    onClose();
  };

  return (
    <>
      <header className="tlm-menu-head">
        <OptionSearch
          placeholder="Search Member"
          value={search}
          onChange={(text) => {
            onSearch(text);
            setHighlighted(0);
          }}
          onKeyDown={onSearchKey}
          listId={listId}
          highlighted={highlighted}
          focusAfterMs={300}
        />
        <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label="Close" onClick={onClose}>
          <X className="tlm-i" />
        </button>
      </header>
      {emptyLabel !== undefined && (
        <button type="button" className="tlm-menu-item" onClick={() => onSelectItem(undefined)}>
          {emptyLabel}
        </button>
      )}
      <OptionList
        id={listId}
        label="Members"
        groups={groups}
        emptyText="No members found"
        isMultiple={multiSelect}
        isChosen={isChosen}
        onPick={onSelectItem}
        highlighted={highlighted}
        onHighlight={setHighlighted}
        height={emptyLabel === undefined ? HEIGHT : HEIGHT - EMPTY_ROW_HEIGHT}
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
      </OptionList>
    </>
  );
}
