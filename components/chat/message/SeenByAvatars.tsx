/*
 * Draws one small avatar for each of the first few readers, and one more that counts the rest.
 */
import { Avatar } from '#components/people/Avatar.tsx';
import { DEFAULT_USER_COLOR } from '#core/lib/colors.ts';
import type { ReadReceipt } from '#core/records/chat.ts';

interface SeenByAvatarsProps {
  readonly seenBy: readonly ReadReceipt[];
  readonly maxDisplay?: number;
}

/** Who has read up to a message. */
export function SeenByAvatars({ seenBy, maxDisplay = 3 }: SeenByAvatarsProps) {
  if (seenBy.length === 0) return null;
  // With 5 readers and a limit of 3 this is 2, drawn as '+2'. With 3 readers it is 0 and with 2 it
  // is -1, and neither draws a counter.
  const more = seenBy.length - maxDisplay;
  return (
    <span className="tlm-avatars avatar-xs">
      {seenBy.slice(0, maxDisplay).map(({ company_user_id, user }) => {
        // An empty name falls back to 'User' as well as a missing one.
        const name = user?.name || 'User';
        return (
          <Avatar
            key={company_user_id}
            size="xs"
            name={name}
            color={user?.color ?? DEFAULT_USER_COLOR}
            imageUrl={user?.image_url}
            title={`Seen by ${name}`}
          />
        );
      })}
      {more > 0 && <Avatar size="xs" name={`+${more}`} reducted={false} color="#9CA3AF" title={`+${more} more`} />}
    </span>
  );
}
