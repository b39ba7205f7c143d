import { ArrowRight } from 'lucide-react';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { EntryCard } from '#components/entry/EntryCard.tsx';
import { useEnter } from '#components/entry/useEnter.ts';
import { Avatar } from '#components/people/Avatar.tsx';
import { getAvatarColor } from '#core/lib/colors.ts';
import type { Claim } from '#core/records/client.ts';
import { readSession } from '#core/session/session.ts';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import { ClaimedCompany, CompanyMark } from './ClaimedCompany.tsx';
import { claimOnce } from './claimOnce.ts';

interface ClaimOfferProps {
  readonly token: string;
  readonly claim: Claim;
}

type Step =
  | { readonly at: 'offer'; readonly error?: string }
  | { readonly at: 'sending' | 'done' }
  /** Nobody has an account with that address yet. */
  | { readonly at: 'account'; readonly message: string };

export function ClaimOffer({ token, claim }: ClaimOfferProps) {
  const { company_name, inviter_name, email } = claim;
  const enter = useEnter();
  const navigate = useNavigate();
  const [step, setStep] = useState<Step>({ at: 'offer' });
  const [claimIt] = useState(() => claimOnce(token));

  async function takeOver() {
    setStep({ at: 'sending' });
    const { outcome, answer } = await claimIt(claim);
    if (outcome !== 'done') {
      return setStep({ at: 'offer', error: answer.message || "That didn't work. Try again in a moment." });
    }
    if (answer.needs_account) return setStep({ at: 'account', message: answer.message ?? '' });
    const session = readSession();
    const isTheirs = session?.email.toLowerCase() === email.toLowerCase();
    if (!session || !isTheirs || !(await enter(session, { redirect: '/', company: company_name }))) {
      setStep({ at: 'done' });
    }
  }

  if (step.at === 'done') return <ClaimedCompany claim={claim} />;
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
      {step.at === 'account' ? (
        <div role="status" className="rounded-control bg-primary-tint p-4">
          <b className="font-semibold">One step first</b>
          <p className="mt-0.5 mb-3">{step.message}</p>
          <button
            ref={takeFocus}
            type="button"
            className="tlm-btn btn-primary"
            onClick={() =>
              void navigate('/register', { state: { email, redirect: `/claim/${encodeURIComponent(token)}` } })
            }
          >
            Create that account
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
