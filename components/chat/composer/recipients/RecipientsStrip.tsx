/*
 * Draws the people whom a message reaches as small avatars, kept together by company, with a count
 * for those beyond the limit. Who is pale follows on each drawing from isNotified and from the
 * names mentioned so far, so a mention brightens its avatar while it is typed. A click only hands
 * the name to onMention.
 */
import { Bell } from 'lucide-react';
import { memo, useMemo } from 'react';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { colorForId } from '#core/lib/colors.ts';
import { isMentioned } from './mentionedNames.ts';
import { groupByCompany, type Recipient } from './recipients.ts';

interface RecipientsStripProps {
  readonly people: readonly Recipient[];
  /** Names in small letters, joined by line breaks: the strip is drawn again only when they change. */
  readonly mentioned: string;
  readonly disabled: boolean;
  readonly onMention: (name: string) => void;
}

const MOST = 12;

/** Whom the message reaches. Those whom it doesn't notify are pale; a click mentions them. */
export const RecipientsStrip = memo(function RecipientsStrip({
  people,
  mentioned,
  disabled,
  onMention,
}: RecipientsStripProps) {
  // Cut before grouping, so the limit counts people, not companies: 15 people give 12 avatars and
  // "+3". As a hook it has to stand above the early return.
  const groups = useMemo(() => groupByCompany(people.slice(0, MOST)), [people]);
  if (people.length === 0) return null;
  // Splitting an empty string would give one empty name, with which each name begins, so everybody
  // would pass for mentioned.
  const names = mentioned ? mentioned.split('\n') : [];
  const more = people.length - MOST;
  return (
    <div
      role="group"
      aria-label="Who will be notified"
      className="flex min-h-6 flex-wrap items-center gap-2 pl-1.5 text-ink-3"
    >
      <Bell className="tlm-i tlm-i-12" />
      {groups.map((group) => (
        <span key={group[0]!.id} className="flex gap-1">
          {group.map((person) => {
            const isReached = person.isNotified || isMentioned(person.name, names);
            return (
              <UserAvatar
                key={person.id}
                user={person}
                color={person.color || colorForId(person.id)}
                size="xs"
                aria-description={isReached ? undefined : 'Not notified'}
                aria-disabled={disabled}
                className={`size-5! text-[9px]! pointer-coarse:size-7! pointer-coarse:text-11! ${isReached ? '' : 'opacity-45 grayscale hover:opacity-100 hover:grayscale-0 focus-visible:opacity-100 focus-visible:grayscale-0'}`}
                onClick={() => !disabled && onMention(person.name)}
              />
            );
          })}
        </span>
      ))}
      {more > 0 && <span className="tlm-count is-neutral">+{more}</span>}
    </div>
  );
});
