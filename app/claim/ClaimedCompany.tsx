import { Link } from 'react-router';
import { EntryCard } from '#components/entry/EntryCard.tsx';
import { useEnter } from '#components/entry/useEnter.ts';
import { Avatar } from '#components/people/Avatar.tsx';
import { getAvatarColor } from '#core/lib/colors.ts';
import type { Claim } from '#core/records/client.ts';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import type { Taking } from './claimOnce.ts';
import { invitedSession } from './invitedSession.ts';

interface ClaimedCompanyProps {
  readonly claim: Claim;
  readonly outcome: Extract<Taking['outcome'], 'done' | 'password' | 'closed'>;
}

/** Says that a company is theirs, or may be, and leads into it. */
export function ClaimedCompany({ claim, outcome }: ClaimedCompanyProps) {
  const { company_name, email } = claim;
  const enter = useEnter();
  const isUnsure = outcome === 'closed';
  const needsPassword = outcome === 'password';
  const session = isUnsure ? invitedSession(claim) : undefined;
  const firstStep = needsPassword ? `Choose a new password for ${email}, sign in,` : `Sign in with ${email}`;
  const way = session ? 'it is waiting for you.' : `sign in with ${email} and it will be waiting.`;
  const look = 'tlm-btn btn-primary btn-lg self-start max-sm:self-stretch';
  return (
    <EntryCard
      isWide
      title={isUnsure ? 'This invitation is closed' : `${company_name} is yours.`}
      picture={<CompanyMark name={company_name} className="mb-5" />}
    >
      <p role="status" className="-mt-3 text-14 leading-5.5 wrap-anywhere text-ink-2">
        {isUnsure
          ? `It was used or withdrawn. If you have taken ${company_name} over, ${way}`
          : `You are an admin on it. ${firstStep} and it will be waiting.`}
      </p>
      {session ? (
        <button
          ref={takeFocus}
          type="button"
          className={look}
          onClick={() => void enter(session, { redirect: '/', company: company_name })}
        >
          Go on
        </button>
      ) : (
        <Link
          ref={takeFocus}
          to={needsPassword ? '/forgot-password' : '/login'}
          state={{ email, company: company_name }}
          className={look}
        >
          {needsPassword ? 'Choose a new password' : 'Sign in'}
        </Link>
      )}
    </EntryCard>
  );
}

export const CompanyMark = ({ name, className = '' }: { readonly name: string; readonly className?: string }) => (
  <Avatar
    name={name}
    color={getAvatarColor(name)}
    size="lg"
    showTooltip={false}
    aria-hidden
    className={`rounded-[10px] ${className}`}
  />
);
