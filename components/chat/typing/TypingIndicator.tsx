/*
 * Draws avatars, a sentence and moving dots for the people who are typing, or an empty paragraph
 * for an empty list. The avatars stop at `SHOWN`, while the sentence still accounts for everybody.
 */
import { Avatar } from '#components/people/Avatar.tsx';
import type { TypingUser } from '../chatRoom.ts';
import { TypingDots } from './TypingDots.tsx';

const COLOR = '#9E9E9E';
const SHOWN = 3;

interface TypingIndicatorProps {
  readonly typingUsers?: readonly TypingUser[];
  readonly className?: string;
}

/** The line that names who is typing. It keeps its height while nobody does. */
export function TypingIndicator({ typingUsers = [], className = '' }: TypingIndicatorProps) {
  // The live region stays in the page while it is empty, because screen readers announce changes
  // reliably only in a region that was there before.
  return (
    <p className={`flex h-4 items-center gap-1.5 text-11 text-ink-3 ${className}`} aria-live="polite">
      {typingUsers.length > 0 && (
        <>
          <span className="tlm-avatars flex-none pl-1">
            {typingUsers.slice(0, SHOWN).map(({ userId, userName, userColor }) => (
              <Avatar
                key={userId}
                size="xs"
                name={firstLetter(userName)}
                title={userName}
                color={userColor || COLOR}
                reducted={false}
              />
            ))}
          </span>
          <em className="truncate">{sentence(typingUsers)}</em>
          <TypingDots />
        </>
      )}
    </p>
  );
}

/**
 * Spreading splits by code points, so a character that takes two UTF-16 units is not cut in half.
 * A missing or blank name gives "?".
 */
const firstLetter = (name: string | undefined) => [...(name?.trim() ?? '')][0]?.toUpperCase() ?? '?';

/**
 * Needs at least one person. With five, `more` holds three, and the second person is counted with
 * them: "Theo and 4 others".
 */
function sentence([first, second, ...more]: readonly TypingUser[]): string {
  if (!second) return `${first!.userName} is typing`;
  if (more.length === 0) return `${first!.userName} and ${second.userName} are typing`;
  return `${first!.userName} and ${more.length + 1} others are typing`;
}
