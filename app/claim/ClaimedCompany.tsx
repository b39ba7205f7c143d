import { Link } from 'react-router';
import { EntryCard } from '#components/entry/EntryCard.tsx';
import { Avatar } from '#components/people/Avatar.tsx';
import { getAvatarColor } from '#core/lib/colors.ts';
import type { Claim } from '#core/records/client.ts';
import { takeFocus } from '#ui/overlay/takeFocus.ts';

/** Says that a company is theirs, and leads into it. */
export function ClaimedCompany({ claim: { company_name, email } }: { readonly claim: Claim }) {
  return (
    <EntryCard
      isWide
      title={`${company_name} is yours.`}
      picture={<CompanyMark name={company_name} className="mb-5" />}
    >
      <p role="status" className="-mt-3 text-14 leading-5.5 wrap-anywhere text-ink-2">
        You are an admin on it. Sign in with {email} and it will be waiting.
      </p>
      <Link
        ref={takeFocus}
        to="/login"
        state={{ email, company: company_name }}
        className="tlm-btn btn-primary btn-lg self-start max-sm:self-stretch"
      >
        Sign in
      </Link>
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
