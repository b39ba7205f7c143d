import { Link, useMatch } from 'react-router';
import { EntryCard } from '#components/entry/EntryCard.tsx';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import { asSentence } from '#core/lib/asSentence.ts';
import { getClaim } from '#core/services/claims.ts';
import { PageMiddle } from '#ui/brand/PageMiddle.tsx';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { refusalAsAnswer } from '#ui/loading/refusalAsAnswer.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { ClaimedCompany } from './ClaimedCompany.tsx';
import { ClaimOffer } from './ClaimOffer.tsx';
import { unansweredClaim } from './claimOnce.ts';

const CLOSED = 'This invitation is no longer open.';

/** Where a client takes over the company that an agency has kept for it. */
export default function ClaimPage() {
  const token = useMatch('/claim/:token')?.params.token ?? '';
  const request = useRequest(token, async (signal) => refusalAsAnswer(await getClaim(token, signal), CLOSED));
  if (request.isLoading) {
    return (
      <PageMiddle>
        <p className="text-center text-ink-3">Loading…</p>
      </PageMiddle>
    );
  }
  if (!request.data) {
    return (
      <EntryCard isWide title="This invitation can't be shown now">
        <Loaded request={request} skeleton={null} failureText={NO_ANSWER}>
          {() => null}
        </Loaded>
      </EntryCard>
    );
  }
  const { found, refusal } = request.data;
  if (found) return <ClaimOffer key={token} token={token} claim={found} />;
  const taken = unansweredClaim(token).now();
  if (taken) return <ClaimedCompany claim={taken} outcome="closed" />;
  return (
    <EntryCard
      isWide
      title="This invitation is closed"
      intro={`${asSentence(refusal ?? CLOSED)} Ask whoever sent it to send a new one.`}
    >
      {/* Many come back by the mail after they have taken it over. */}
      <Link to="/" className="tlm-btn btn-secondary btn-lg self-start max-sm:self-stretch">
        Go Home
      </Link>
    </EntryCard>
  );
}
