import type { CompanyUser } from '#core/records/person.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { Avatar, type AvatarProps } from './Avatar.tsx';
import { formatLastSeen } from './formatLastSeen.ts';

/** What avatars show of a person. */
export type AvatarPerson = Partial<Pick<CompanyUser, 'name' | 'color' | 'image_url' | 'avatar_url' | 'last_active_at'>>;

interface UserAvatarProps extends AvatarProps {
  readonly user: AvatarPerson | null | undefined;
  /** For a timer that an agent runs. */
  readonly isBot?: boolean;
  readonly showLastActive?: boolean;
}

/** The avatar of a person's record; nothing without one. */
export function UserAvatar({
  user,
  isBot = false,
  showLastActive = false,
  name = user?.name,
  color = user?.color,
  imageUrl = user?.image_url || user?.avatar_url,
  ...props
}: UserAvatarProps) {
  if (!user) return null;
  const lastSeen = showLastActive ? formatLastSeen(user.last_active_at) : undefined;
  const avatar = <Avatar name={name} color={color} imageUrl={imageUrl} {...props} />;
  if (!lastSeen && !isBot) return avatar;
  return (
    <span className="relative inline-flex">
      {lastSeen ? (
        <HoverTooltip text={lastSeen} className="inline-flex">
          {avatar}
        </HoverTooltip>
      ) : (
        avatar
      )}
      {isBot && (
        <HoverTooltip text="Bot-run timer" className="avatar-bot">
          <span role="img" aria-label="Bot-run timer">
            🤖
          </span>
        </HoverTooltip>
      )}
    </span>
  );
}
