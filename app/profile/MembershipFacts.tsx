import { readInstant } from '#core/lib/time.ts';
import type { SessionCompanyUser } from '#core/records/person.ts';
import { Fact } from '#ui/Fact.tsx';
import { SettingsCard } from '#ui/SettingsCard.tsx';

interface MembershipFactsProps {
  readonly member: Partial<SessionCompanyUser>;
  readonly userId: number;
  readonly company: string;
  /** How many the person belongs to. */
  readonly companies: number;
}

/** What the company has noted of the person. */
export function MembershipFacts({ member, userId, company, companies }: MembershipFactsProps) {
  const { id, user_role, status, created_at } = member;
  return (
    <SettingsCard title="Company Account Information">
      <dl className="grid grid-cols-2 gap-4 @lg:grid-cols-3">
        <Fact label="Company User ID:">{id}</Fact>
        <Fact label="Global User ID:">{userId}</Fact>
        <Fact label="Role:">{capitalised(user_role?.replace('_', ' '))}</Fact>
        <Fact label="Status:">
          <span className={status === 'active' ? 'text-success-ink' : 'text-warning-ink'}>{capitalised(status)}</span>
        </Fact>
        <Fact label="Company:">{company}</Fact>
        <Fact label="Joined:">{readInstant(created_at)?.toDate().toLocaleDateString() ?? 'N/A'}</Fact>
        {companies > 1 && (
          <Fact label="Other Companies:" className="col-span-full">
            <span className="font-normal text-ink-2">
              You have access to {companies} companies total. Switch companies via the header dropdown to manage other
              profiles.
            </span>
          </Fact>
        )}
      </dl>
    </SettingsCard>
  );
}

const capitalised = (words = '') => words.replace(/(^|\s)\p{L}/gu, (letter) => letter.toUpperCase());
