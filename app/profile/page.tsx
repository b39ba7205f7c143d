/*
 * Puts the profile page together from the store. The person's own record and the name of their
 * company are worked out once here and handed down to the header, the forms and the cards below,
 * so that these agree with each other. The page itself saves nothing; it only has the person's
 * record looked up again when it may have changed elsewhere.
 */
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { useAppContext } from '#core/store/useAppContext.ts';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { ThemePicker } from '#ui/ThemePicker.tsx';
import { FeedCycle } from './FeedCycle.tsx';
import { MembershipFacts } from './MembershipFacts.tsx';
import { companyNameOf, ownMember } from './ownMember.ts';
import { ProfileForms } from './ProfileForms.tsx';
import { useNewestMember } from './useNewestMember.ts';

/** What belongs to the signed-in person: how they are known, and how the application looks and works for them. */
export default function ProfilePage() {
  // Has to stay above the early return, since React needs the same hooks in the same order at each
  // rendering, with or without a session.
  useNewestMember();
  const { userData: session, company_users, my_companies, selected_company } = useAppContext().state;
  // `ownMember` reads the name and id of the session, so nothing can be drawn without one.
  if (!session) return null;
  const member = ownMember(session, company_users);
  // Undefined also where the name is empty, so `??` is enough below: sentences then say "this
  // company", the facts "N/A".
  const company = companyNameOf(member, my_companies, selected_company);
  return (
    <main className="tlm-main">
      <div className="@container mx-auto flex max-w-[1096px] flex-col gap-4 tlm-card-fields max-md:gap-3">
        <header className="flex items-center gap-3">
          <UserAvatar user={member} size="lg" showTooltip={false} className="flex-none" />
          <div className="min-w-0">
            <h1 className="text-20 font-semibold">My Profile</h1>
            <p className="text-ink-3">Manage your profile for {company ?? 'this company'}</p>
          </div>
        </header>
        <ProfileForms session={session} member={member} company={company ?? 'this company'} />
        <SettingsCard title="Appearance" text="Light, dark, or match your system. Persists per device.">
          <ThemePicker />
        </SettingsCard>
        <FeedCycle member={member} />
        <MembershipFacts
          member={member}
          userId={session.user_id}
          company={company ?? 'N/A'}
          companies={my_companies.length}
        />
      </div>
    </main>
  );
}
