import { ArrowRight } from 'lucide-react';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { EntryCard } from '#components/entry/EntryCard.tsx';
import { useEnter } from '#components/entry/useEnter.ts';
import { Avatar } from '#components/people/Avatar.tsx';
import { getAvatarColor } from '#core/lib/colors.ts';
import { signInPath } from '#core/navigation/signInPath.ts';
import type { Claim } from '#core/records/client.ts';
import { readSession } from '#core/session/session.ts';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import { ClaimedCompany, CompanyMark } from './ClaimedCompany.tsx';
import { claimOnce } from './claimOnce.ts';
import { invitedSession } from './invitedSession.ts';

interface ClaimOfferProps {
  readonly token: string;
  readonly claim: Claim;
}

type Step =
  | { readonly at: 'offer'; readonly error?: string }
  | { readonly at: 'sending' | 'done' | 'password' | 'closed' }
  /** Nobody has an account with that address yet, or whoever has it isn't signed in. */
  | { readonly at: 'account' | 'sign-in'; readonly message: string };

export function ClaimOffer({ token, claim }: ClaimOfferProps) {
  const { company_name, inviter_name, email } = claim;
  const enter = useEnter();
  const navigate = useNavigate();
  const [step, setStep] = useState<Step>({ at: 'offer' });

  async function takeOver() {
    setStep({ at: 'sending' });
    const { outcome, message } = await claimOnce(token, claim);
    if (outcome === 'failed') {
      return setStep({ at: 'offer', error: message || "That didn't work. Try again in a moment." });
    }
    if (outcome === 'account') return setStep({ at: outcome, message: message ?? '' });
    if (outcome === 'sign-in') return setStep({ at: outcome, message: whoIsAsked(claim) });
    const session = outcome === 'done' && invitedSession(claim);
    if (!session || !(await enter(session, { redirect: '/', company: company_name }))) setStep({ at: outcome });
  }

  /** Leads to a page that brings them back here. */
  function goFirst(need: 'account' | 'sign-in') {
    const redirect = `/claim/${encodeURIComponent(token)}`;
    if (need === 'account') void navigate('/register', { state: { email, redirect } });
    else void navigate(signInPath(redirect), { state: { email } });
  }

  if (step.at === 'done' || step.at === 'password' || step.at === 'closed') {
    return <ClaimedCompany claim={claim} outcome={step.at} />;
  }
  const isSending = step.at === 'sending';
  return (
    <EntryCard
      isWide
      title={`Run ${company_name} yourself`}
      picture={
        <div aria-hidden className="mb-5 flex items-center gap-2.5">
          <Avatar name={inviter_name} color={getAvatarColor(inviter_name)} size="lg" showTooltip={false} />
          <ArrowRight className="tlm-i text-field" />
          <CompanyMark name={company_name} />
        </div>
      }
      intro={
        <>
          {inviter_name} has been running {company_name} inside their own Tallowmere account. This hands it to you: your
          own workspace, your own people, and your own projects — while everything you already share with {inviter_name}{' '}
          stays shared, with the same history.
        </>
      }
    >
      {step.at === 'account' || step.at === 'sign-in' ? (
        <div role="status" className="rounded-control bg-primary-tint p-4">
          <b className="font-semibold">One step first</b>
          <p className="mt-0.5 mb-3">{step.message}</p>
          <button ref={takeFocus} type="button" className="tlm-btn btn-primary" onClick={() => goFirst(step.at)}>
            {step.at === 'account' ? 'Create that account' : 'Sign in'}
          </button>
        </div>
      ) : (
        <div>
          <div className="flex items-center gap-4 max-sm:flex-wrap max-sm:gap-3">
            <button
              type="button"
              className="tlm-btn btn-primary btn-lg flex-none max-sm:w-full"
              disabled={isSending}
              onClick={() => void takeOver()}
            >
              {isSending ? 'Setting it up…' : 'Take it over'}
            </button>
            <p className="min-w-0 text-12 wrap-anywhere text-ink-3">
              Goes to {email}. You become an admin on {company_name}.
            </p>
          </div>
          {step.at === 'offer' && step.error && (
            <p role="alert" className="mt-3 text-danger-ink">
              {step.error}
            </p>
          )}
        </div>
      )}
    </EntryCard>
  );
}

/** Names both addresses: many people have two. */
function whoIsAsked(claim: Claim): string {
  const present = invitedSession(claim) ? undefined : readSession();
  const start = present ? `You are signed in with ${present.email}. ` : '';
  return `${start}${claim.company_name} goes to ${claim.email}: sign in with that address, and you come back here.`;
}
