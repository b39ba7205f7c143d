/*
 * Draws the people of a chat as a scrolling column of avatars and names; it holds no state, so the
 * parent has to take it away when `onClose` is called.
 */
import { useContext } from 'react';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { BackdropLevel } from '#ui/overlay/Backdrop.tsx';
import { useEscape } from '#ui/overlay/useEscape.ts';
import type { ChatMemberPerson } from './useDirectChat.ts';

interface MembersListProps {
  readonly members: readonly ChatMemberPerson[];
  /**
   * Undefined while nobody is signed in; no id equals it then, and no row is marked with "(you)".
   */
  readonly viewerId: number | undefined;
  readonly onClose: () => void;
}

/** Everybody in a chat, until Escape closes it. */
export function MembersList({ members, viewerId, onClose }: MembersListProps) {
  useEscape(onClose, useContext(BackdropLevel));
  return (
    <ul
      aria-label="Members"
      className="tlm-scrollbar max-h-48 flex-none overflow-y-auto border-b border-line px-4 py-2"
    >
      {members.map((person) => (
        <li key={person.id} className="flex min-h-8 items-center gap-2">
          <UserAvatar size="sm" user={person} showTooltip={false} />
          <span className="truncate">
            {person.name}
            {person.id === viewerId && ' (you)'}
          </span>
        </li>
      ))}
    </ul>
  );
}
