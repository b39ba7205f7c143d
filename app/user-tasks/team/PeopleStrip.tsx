/*
 * Draws a row of people to pick from, with the session's own user in front, and beside it the name
 * of the picked person with a button to clear the choice. The choice is held by the parent:
 * `chosen` comes in, and a click reports a complete new list. Only whether quiet members are
 * unfolded is kept here.
 */
import { useState } from 'react';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { counted } from '#core/lib/counted.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { isQuietMember } from './isQuietMember.ts';
import { PersonChip } from './PersonChip.tsx';

interface PeopleStripProps {
  /** Empty for everybody. */
  readonly chosen: readonly CompanyUser['id'][];
  /**
   * A chip sends a single id, so picking somebody replaces the earlier choice instead of adding to
   * it. A second click on a chosen colleague goes back to the user's own id, and only Clear sends
   * an empty list.
   */
  readonly onChoose: (ids: readonly CompanyUser['id'][]) => void;
}

/** Whose tasks are in view: the person's own, or those of a colleague. */
export function PeopleStrip({ chosen, onChoose }: PeopleStripProps) {
  const isDark = useSelect('dark', Boolean);
  const members = useSelect('company_users', (all) => all);
  const session = useSelect('userData', (user) => user?.companyUser);
  const [showsQuiet, setShowsQuiet] = useState(false);
  // Has to stay below the hooks, since React needs them called in the same order on each render.
  if (!session) return null;
  if (members.length === 0) return <div aria-busy="true" className="tlm-skeleton h-[65px] flex-1" />;

  // Prefers the record from the member list, the source of the other chips too; the session's own
  // stands in when the list lacks it.
  const me = members.find(({ id }) => id === session.id) ?? session;
  const others = members.filter(
    ({ id, status, user_role }) => status === 'active' && user_role !== 'guest_user' && id !== me.id,
  );
  // A chosen person is not counted as quiet, or the chip that shows the choice could be folded
  // away. The list is worked out even while quiet members are shown, because the button that hides
  // them again depends on it.
  const quiet = others.filter((member) => isQuietMember(member) && !chosen.includes(member.id));
  const shown = showsQuiet ? others : others.filter((member) => !quiet.includes(member));
  // Looks through all members, not just those with a chip, so a chosen guest or inactive person
  // still gets a name and the Clear button. With several chosen, only the first is named.
  const first = [me, ...members].find(({ id }) => id === chosen[0]);

  return (
    <>
      <div
        role="group"
        aria-label="People"
        className="-ml-1.5 flex max-w-full items-start gap-1 overflow-x-auto py-0.5 [scrollbar-width:none] max-md:basis-full"
      >
        <PersonChip
          user={me}
          selected={chosen.length === 0 || chosen.includes(me.id)}
          dark={isDark}
          avatarClassName="ring-2 ring-primary-ink ring-offset-2 ring-offset-canvas"
          fallbackName="Me"
          onClick={() => onChoose([me.id])}
        />
        {shown.map((member) => (
          <PersonChip
            key={member.id}
            user={member}
            selected={chosen.includes(member.id)}
            dark={isDark}
            onClick={() => onChoose([chosen.includes(member.id) ? me.id : member.id])}
          />
        ))}
        {quiet.length > 0 && (
          <button
            type="button"
            className="tlm-btn btn-ghost btn-sm self-center font-normal!"
            title={
              showsQuiet
                ? 'Hide users with no current tasks or recent activity'
                : `${counted(quiet.length, 'user')} with no current tasks or recent activity`
            }
            onClick={() => setShowsQuiet(!showsQuiet)}
          >
            {showsQuiet ? 'Hide quiet' : `+${quiet.length} quiet`}
          </button>
        )}
      </div>
      {first && (
        <h2 className="flex items-center gap-2 border-l border-line pl-3 font-semibold max-md:basis-full max-md:border-0 max-md:pl-0">
          <UserAvatar user={first} size="sm" />
          <span className="truncate">{first.name || 'Me'}</span>
          <button
            type="button"
            className="tlm-btn btn-secondary btn-sm max-md:ml-auto"
            title="Clear user filter"
            onClick={() => onChoose([])}
          >
            Clear
          </button>
        </h2>
      )}
    </>
  );
}
