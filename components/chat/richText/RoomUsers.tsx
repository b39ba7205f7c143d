import { AvatarGroup } from '#components/people/AvatarGroup.tsx';
import type { ChatRoom } from '../chatRoom.ts';

interface RoomUsersProps {
  readonly room: ChatRoom;
  readonly isFirst: boolean;
  readonly hasDot: boolean;
}

/** With the name of a room: whether somebody has written there, and who reads it. All but the first are added to that. */
export function RoomUsers({ room: { users }, isFirst, hasDot }: RoomUsersProps) {
  return (
    <>
      {hasDot && <span className="tlm-room-dot is-new" role="img" aria-label="New messages" title="New messages" />}
      {users.length > 0 && (
        <span className="inline-flex items-center gap-0.5 text-11 text-ink-3">
          {!isFirst && '+'}
          <AvatarGroup users={users} size="xs" reduce={false} />
        </span>
      )}
    </>
  );
}
