/*
 * Loads two things apart from each other: the sends, with the payees to choose from, and the
 * workers with their payout addresses. Applying a matched send and assigning an unmatched one take
 * the same path: recordSend locks the panel and records, a toast tells the result, and
 * endRecording reloads both lists and unlocks. Saving an address reloads the sends, since the
 * match between send and worker rests on it.
 */
import { RefreshCw } from 'lucide-react';
import { type ReactNode, useRef, useState } from 'react';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { explained } from '#core/api/explained.ts';
import { counted } from '#core/lib/counted.ts';
import type { CoinbaseSend, MatchedSend, Payee, UnmatchedSend } from '#core/records/coinbase.ts';
import { getCoinbaseReconcile, getCoinbaseWorkers } from '#core/services/coinbase.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { SkeletonRows } from '#ui/loading/SkeletonRows.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { useBusyFocus } from '#ui/overlay/useBusyFocus.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { MatchedSends } from './MatchedSends.tsx';
import { recordSends } from './recordSends.ts';
import { UnmatchedSends } from './UnmatchedSends.tsx';
import { WorkerPayoutAddresses } from './WorkerPayoutAddresses.tsx';

const NOT_LOADED =
  'Could not load Coinbase sends. Make sure Coinbase is connected and an account is selected in Settings → Security.';

/** Sends from the company's Coinbase account, and the workers whom they paid. */
export function CoinbaseReconcilePanel() {
  const sends = useRequest('sends', async (signal) => {
    const answer = await getCoinbaseReconcile(signal);
    // The server's own reason comes first; `||` puts the general text in place of an empty message
    // as well as a missing one.
    return answer.success ? answer : { ...answer, message: answer.message || NOT_LOADED };
  });
  const workers = useRequest('workers', async (signal) => {
    const answer = await getCoinbaseWorkers(signal);
    return answer.success ? answer : { ...answer, message: answer.message || "Couldn't load workers." };
  });
  const moneyText = useMoneyText();
  // React calls recordSends once, at the first render, and keeps the function that it returns. One
  // recorder thus serves all attempts while the panel is mounted, which lets a second try follow
  // from a first whose answer was lost.
  const [record] = useState(recordSends);
  // The id of the send that is being recorded now, not of one that is done. While it is set, apply
  // and assign return at once and Refresh is disabled.
  const [recorded, setRecorded] = useState<CoinbaseSend['coinbase_tx_id']>();
  // Set by the button alone, so that its spinner does not turn for the reloads that follow a
  // recording.
  const [isRefreshing, setIsRefreshing] = useState(false);
  const panel = useRef<HTMLDivElement>(null);
  useBusyFocus(panel, recorded !== undefined);
  const sumOf = ({ usd_value }: CoinbaseSend) => moneyText(usd_value, 'workerRate', 'local');

  /** Tells when it failed. */
  const recordSend = async (send: CoinbaseSend, payeeId: Payee['company_user_id'], failureText: string) => {
    setRecorded(send.coinbase_tx_id);
    const answer = await record(send, payeeId);
    if (!answer.success) toastFailure(explained(answer), failureText);
    return answer.success ? answer : undefined;
  };
  /** What the list says of other sends may have changed as well: what is still unpaid, and whose an address is. */
  const endRecording = async () => {
    // Unlocks only after both reloads, so that the next send is chosen from fresh rows: a send
    // just recorded already reads as applied by then.
    await Promise.all([sends.reload(), workers.reload()]);
    setRecorded(undefined);
  };

  const apply = useSteadyCallback(async (send: MatchedSend) => {
    if (recorded !== undefined) return;
    const { worker } = send;
    const answer = await recordSend(send, worker.id, 'Could not apply this send.');
    if (answer) {
      // Tells the amount from the server's answer, not the one in the row.
      const sum = moneyText(answer.amount, 'workerRate', 'local');
      // Turns null into undefined, so that either leaves out the part about timers. A count of 0
      // is still told; 1180 and 1 give "Recorded $1,180.00 to Tomas Vidal · 1 timer marked paid".
      const marked = answer.timers_marked ?? undefined;
      const timers = marked === undefined ? '' : ` · ${counted(marked, 'timer')} marked paid`;
      toastSuccess(`Recorded ${sum} to ${worker.name}${timers}`);
    }
    await endRecording();
  });

  const assign = useSteadyCallback(async (send: UnmatchedSend, { company_user_id, name }: Payee) => {
    if (recorded !== undefined) return;
    const isSure = await confirmed({
      title: `Record ${sumOf(send)} as a payment to ${name}?`,
      message: 'The unpaid time that it covers is marked paid, and later sends to this address count as theirs.',
      confirmLabel: 'Record',
      danger: false,
    });
    // Nothing is locked before the answer to the question, so after Cancel there is nothing to
    // unlock or reload.
    if (!isSure) return;
    const answer = await recordSend(send, company_user_id, "Couldn't assign that send.");
    if (answer) toastSuccess('Recorded, and the address is remembered for next time.');
    await endRecording();
  });

  const refresh = async () => {
    setIsRefreshing(true);
    // Loads the sends alone; the workers' addresses stay as they were loaded.
    await sends.reload();
    setIsRefreshing(false);
  };

  return (
    <div ref={panel} tabIndex={-1} className="grid grid-cols-1 gap-4 outline-none">
      <WorkerPayoutAddresses request={workers} onSaved={() => void sends.reload()} />
      <div className="flex flex-wrap items-center gap-x-4 gap-y-2 text-ink-2">
        <p className="flex-1 basis-80">
          Outbound Coinbase sends matched to workers by their payout address. Applying a send records the payment and
          marks that worker's covered unpaid time paid.
        </p>
        <button
          type="button"
          className="tlm-btn btn-secondary"
          disabled={sends.isLoading || isRefreshing || recorded !== undefined}
          onClick={() => void refresh()}
        >
          {isRefreshing ? <Spinner /> : <RefreshCw className="tlm-i tlm-i-14" />}
          Refresh
        </button>
      </div>
      <Loaded request={sends} skeleton={<SkeletonRows count={4} height={48} />}>
        {({ matched, unmatched, workers: payees }) => (
          <>
            <Sends
              title={`Matched sends (${matched.length})`}
              empty={matched.length === 0 && 'No outbound sends matched a worker payout address.'}
            >
              <MatchedSends sends={matched} recorded={recorded} onApply={apply} />
            </Sends>
            <Sends
              title={`Unmatched sends (${unmatched.length})`}
              empty={unmatched.length === 0 && 'Every outbound send matched a worker.'}
            >
              <UnmatchedSends sends={unmatched} payees={payees} recorded={recorded} onAssign={assign} />
            </Sends>
          </>
        )}
      </Loaded>
    </div>
  );
}

interface SendsProps {
  readonly title: string;
  /** What stands in the place of an empty table. */
  readonly empty: string | false;
  readonly children: ReactNode;
}

function Sends({ title, empty, children }: SendsProps) {
  return (
    <section>
      <h2 className="mb-2 text-14 font-semibold">{title}</h2>
      {empty ? <p className="text-ink-3">{empty}</p> : children}
    </section>
  );
}
