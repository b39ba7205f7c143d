import { User } from 'lucide-react';
import { AvatarGroup } from '#components/people/AvatarGroup.tsx';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import type { ChatMemberPerson } from './useDirectChat.ts';

/** More of them would leave no room for the chat's name and the buttons beside it. */
const MOST = 6;

interface ChatPictureProps {
  /** Without the signed-in person. */
  readonly others: readonly ChatMemberPerson[];
  readonly isGroup: boolean;
}

/** The others who are in a chat. */
export function ChatPicture({ others, isGroup }: ChatPictureProps) {
  const [first] = others;
  if (!first) {
    return (
      <span className="tlm-avatar avatar-sm bg-fill-strong text-ink-2">
        <User className="tlm-i tlm-i-14" />
      </span>
    );
  }
  if (isGroup && others.length > 1) return <AvatarGroup size="xs" users={others} reduce={others.length > MOST} />;
  return <UserAvatar size="sm" user={first} showTooltip={false} />;
}
