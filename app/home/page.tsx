/*
 * Shows an owner the summary over all clients, and anybody else a refusal. useOwnerSummary brings
 * the data and its state, which the page takes in a fixed order: spinner, refusal, then the
 * content. A failed load doesn't take the page away: its text stands above the cards, with a
 * retry, and the cards get whatever summary there is.
 */
import { History, Lock, RefreshCw } from 'lucide-react';
import { useTransition } from 'react';
import type { OwnerSummary } from '#core/records/ownerSummary.ts';
import { isOwner } from '#core/session/role.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { HomeCards } from './HomeCards.tsx';
import { useOwnerSummary } from './useOwnerSummary.ts';

export { firstSummary as ready } from './firstSummary.ts';

/** An owner's morning: what to pick up, who waits, what is stuck and what is owed, over all clients. */
export default function OwnerHomePage() {
  const { state } = useAppContext();
  const { summary, isLoading, isRefused, error, refresh } = useOwnerSummary(isOwner(state.userData));
  // refresh hands back what reload returns; when that is a promise, isRefreshing stays true until
  // it settles.
  const [isRefreshing, startRefresh] = useTransition();

  if (isLoading) {
    return (
      <main className="tlm-main grid min-h-[60vh] place-items-center" aria-busy="true">
        <Spinner size="lg" />
      </main>
    );
  }
  // Comes after the loading check, since the server may refuse too, and that is known once its
  // answer is in. Somebody who isn't an owner gets here at once, as the hook reports no loading
  // for them.
  if (isRefused) {
    return (
      <main className="tlm-main">
        <p className="tlm-empty py-24">
          <Lock className="tlm-i" />
          Owner Home is available to company admins. Ask an admin for access.
        </p>
      </main>
    );
  }
  // The summary can be missing here, when the first load has failed, hence the optional access
  // below.
  return (
    <main className="tlm-main">
      <header className="mb-4 flex items-start gap-3">
        <div className="flex-1">
          <h1 data-title="Home" className="text-20 font-semibold">
            What needs you today
          </h1>
          <p className="text-ink-3">Across every client, in one place.</p>
        </div>
        <button
          type="button"
          className="tlm-btn btn-secondary"
          aria-busy={isRefreshing}
          onClick={() => startRefresh(refresh)}
        >
          {isRefreshing ? <Spinner /> : <RefreshCw className="tlm-i" />}
          Refresh
        </button>
      </header>
      {error && (
        <FailureNotice className="mb-4" onRetry={refresh}>
          {error}
        </FailureNotice>
      )}
      {summary?.sections.since_last_login.has_activity && <Meanwhile {...summary.sections.since_last_login.totals} />}
      <HomeCards summary={summary} />
      {summary?.computed_at && <p className="mt-4 text-center text-11 text-ink-3">Updated just now</p>}
    </main>
  );
}

/** What others did since the owner last looked. */
function Meanwhile(totals: OwnerSummary['sections']['since_last_login']['totals']) {
  // Pairs of count and wording, in the order in which they are shown. Zero counts are dropped: 3
  // comments, 0 status changes, 2 payments and 0 invoices give “3 new comments, 2 payments”.
  const news = [
    [totals.new_comments, 'new comments'],
    [totals.status_changes, 'status changes'],
    [totals.payments, 'payments'],
    [totals.invoices, 'new invoices'],
  ] as const;
  return (
    <p className="tlm-notice mb-4">
      <History className="tlm-i" />
      <span>
        Since you last caught up:{' '}
        <strong className="font-semibold">
          {news
            .filter(([count]) => count > 0)
            .map(([count, what]) => `${count} ${what}`)
            .join(', ')}
        </strong>
      </span>
    </p>
  );
}
