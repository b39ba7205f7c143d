/*
 * Shows the first few readers as small avatars and sums up the rest in one more, or renders
 * nothing when nobody has read so far.
 */
import { Avatar } from '#components/people/Avatar.tsx';
import type { ReadReceipt } from '#core/records/chat.ts';

interface SeenByAvatarsProps {
  readonly seenBy: readonly ReadReceipt[];
  readonly maxDisplay?: number;
}

/** Who has read a chat as far as the message above. */
export function SeenByAvatars({ seenBy, maxDisplay = 3 }: SeenByAvatarsProps) {
  if (seenBy.length === 0) return null;
  // Five readers with a limit of 3 give "+2". At or below the limit this would be zero or
  // negative, so it is drawn only beyond it.
  const more = `+${seenBy.length - maxDisplay}`;
  return (
    <span className="tlm-avatars avatar-xs">
      {seenBy.slice(0, maxDisplay).map(({ company_user_id, user }) => (
        <Avatar
          key={company_user_id}
          size="xs"
          name={user.name || 'User'}
          color={user.color}
          imageUrl={user.image_url}
          title={`Seen by ${user.name || 'User'}`}
        />
      ))}
      {seenBy.length > maxDisplay && (
        <Avatar size="xs" name={more} reducted={false} color="#9CA3AF" title={`${more} more`} />
      )}
    </span>
  );
}
