import { sameId, type Id } from '#core/lib/sameId.ts';
import { Avatar, type AvatarSize } from './Avatar.tsx';
import { uniqueById } from './uniqueById.ts';
import { useGaps, withGaps } from './useGaps.ts';
import { UserAvatar, type AvatarPerson } from './UserAvatar.tsx';

interface GroupPerson extends AvatarPerson {
  readonly id: Id;
  /** Owns what the group belongs to. */
  readonly isOwner?: boolean;
}

interface AvatarGroupProps<Person extends GroupPerson> {
  readonly users: readonly Person[];
  /** Where it takes the person away, their place stays empty until the promise that it returns has ended. */
  readonly onItemClick?: (id: Person['id']) => unknown;
  /** Whom a click does something for; everybody unless told. */
  readonly isClickable?: (user: Person) => boolean;
  readonly selectedId?: Id | null;
  readonly size?: AvatarSize;
  /** Of more than three people show two and how many more there are. */
  readonly reduce?: boolean;
  /** Of more people than that show so many. */
  readonly most?: number;
  /** Either says that a click takes the person away. What `getTooltip` gives says it to screen readers, too. */
  readonly showRemoveOverlay?: boolean;
  readonly removeOnClick?: boolean;
  readonly getTooltip?: (user: Person, flags: { readonly isSelected: boolean; readonly isOwner: boolean }) => string;
  /** Else the stylesheet draws the tooltips, in place. */
  readonly portalTooltip?: boolean;
}

/** People in a row of overlapping avatars, each once. */
export function AvatarGroup<Person extends GroupPerson>({
  users,
  onItemClick,
  isClickable = () => true,
  selectedId,
  size = 'md',
  reduce = true,
  most,
  showRemoveOverlay = false,
  removeOnClick = false,
  getTooltip,
  portalTooltip = true,
}: AvatarGroupProps<Person>) {
  const people = uniqueById(users);
  const shown = !reduce || people.length === 3 ? people : people.slice(0, most ?? 2);
  const more = `+${people.length - shown.length}`;
  const removes = showRemoveOverlay || removeOnClick;
  const { gaps, keepPlace } = useGaps(people);
  const press = (id: Person['id'], at: number) => {
    const removal = onItemClick?.(id);
    if (removes) void keepPlace(id, at, removal);
  };

  return (
    <span className={`tlm-avatars avatar-${size}`}>
      {withGaps(shown, gaps).map((user, at) => {
        if ('formerId' in user) {
          return (
            <i
              key={`gap ${user.formerId}`}
              aria-hidden
              className={`tlm-avatar avatar-${size} cursor-default bg-fill`}
            />
          );
        }
        const isSelected = sameId(user.id, selectedId);
        const isOwner = user.isOwner ?? false;
        const title =
          getTooltip?.(user, { isSelected, isOwner }) ?? (isOwner ? `Owner: ${user.name}` : (user.name ?? ''));
        const isButton = onItemClick !== undefined && isClickable(user);
        return (
          <UserAvatar
            key={user.id}
            user={user}
            size={size}
            title={title}
            showTooltip={portalTooltip}
            data-title={portalTooltip ? undefined : title}
            removeOnClick={isButton && removes}
            aria-label={isButton && getTooltip ? title : undefined}
            aria-pressed={(isButton && isSelected) || undefined}
            className={`${isSelected ? 'is-selected' : ''} ${isOwner ? 'is-owner' : ''} ${portalTooltip ? '' : 'bottom-title'}`}
            onClick={isButton ? () => press(user.id, at) : undefined}
          />
        );
      })}
      {people.length > shown.length && <Avatar className="is-more" name={more} reducted={false} size={size} />}
    </span>
  );
}
