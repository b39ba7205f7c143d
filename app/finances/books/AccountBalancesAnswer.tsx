/*
 * Shows the balances that usePulledBalances holds, starting from the payload, and lets the user
 * pull them anew. Whether there is a time of the last sync decides between two views: the figures
 * with a refresh button, or an invitation to sync for the first time. Both buttons call the same
 * pull and are disabled while it runs, and a failure appears below either view with its own retry.
 * The figures go down from Summary and Group to Account.
 */
import { useRef } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { now, readInstant } from '#core/lib/time.ts';
import type { AccountBalance, AccountBalanceGroup, AccountBalanceSummary } from '#core/records/accounting.ts';
import type { AccountBalances } from '#core/services/quickBooks.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { bringIntoView } from '#ui/overlay/bringIntoView.ts';
import { useBusyFocus } from '#ui/overlay/useBusyFocus.ts';
import type { AnswerView } from '../answerView.ts';
import { BookedFigure } from './BookedFigure.tsx';
import { usePulledBalances } from './usePulledBalances.ts';

/** What was in the company's accounts when QuickBooks was last asked. */
export const AccountBalancesAnswer: AnswerView<AccountBalances> = ({ payload }) => {
  // Everything below reads balances, not payload, or a pull would not show.
  const { balances, isSyncing, failure, pull } = usePulledBalances(payload);
  // The button that was pressed gets disabled during a sync. With its tabIndex of -1 this area can
  // take the focus by script without being a stop for the Tab key.
  const area = useRef<HTMLDivElement>(null);
  useBusyFocus(area, isSyncing);
  // Nothing here means never synced, even if the groups are merely empty. The warning about age
  // starts at 24 full hours: at 23:59 it isn't there yet.
  const syncedAt = readInstant(balances.last_synced_at);
  return (
    <div ref={area} tabIndex={-1} className="flex flex-col gap-2 outline-none">
      {syncedAt ? (
        <>
          <Summary {...balances.summary} />
          <div className="gap-10 md:columns-2">
            {balances.groups.map((group) => (
              <Group key={group.account_type} {...group} />
            ))}
          </div>
          <div className="mt-1 flex flex-wrap items-center justify-between gap-2 text-12 text-ink-3">
            <p>
              {`Synced ${syncedAt.from(now())} (${syncedAt.format('MMM D, HH:mm')}).`}
              {now().diff(syncedAt, 'hour') >= 24 && <span className="text-warning-ink"> Snapshot is 24h+ old.</span>}
            </p>
            <button type="button" className="tlm-btn btn-secondary btn-sm" disabled={isSyncing} onClick={pull}>
              {isSyncing ? 'Syncing…' : 'Refresh from QuickBooks'}
            </button>
          </div>
        </>
      ) : (
        <>
          <p className="text-ink-3">
            No account balances pulled from QuickBooks yet. Click Sync to pull cash on hand, AR, AP, and credit-card
            balances.
          </p>
          <button type="button" className="tlm-btn btn-primary self-start" disabled={isSyncing} onClick={pull}>
            {isSyncing ? 'Syncing…' : 'Sync from QuickBooks'}
          </button>
        </>
      )}
      {failure && (
        <FailureNotice ref={bringIntoView} onRetry={failure.retry}>
          {failure.text}
        </FailureNotice>
      )}
    </div>
  );
};

/**
 * Title, field and meaning of each card, in the order shown. The check against
 * AccountBalanceSummary makes a misspelt field fail to compile, and the literal types let Summary
 * read summary[field] directly.
 */
const CARDS = [
  ['Cash on hand', 'cash_on_hand', 'Bank + Other Current Asset'],
  ['Credit-card debt', 'credit_card_debt', 'Owed on CC accounts'],
  ['Receivable (AR)', 'accounts_receivable', 'Owed by clients'],
  ['Payable (AP)', 'accounts_payable', 'Owed to vendors'],
] as const satisfies readonly (readonly [string, keyof AccountBalanceSummary, string])[];

/**
 * Takes the fields as props, so each may be absent and then counts as 0. The net figure is read
 * from net_liquid and not worked out from the cards: if it is missing, 0 is shown whatever the
 * cards say.
 */
function Summary(summary: Partial<AccountBalanceSummary>) {
  const { hideProfit } = usePresentationMode();
  const left = summary.net_liquid ?? 0;
  // Zero still gets the success colours; -0.01 gets those of danger. While profit is hidden the
  // box has a neutral ground instead, since red or green would give away the sign of the figure.
  const [ground, ink] = left < 0 ? ['bg-danger-tint', 'text-danger-ink'] : ['bg-success-tint', 'text-success-ink'];
  return (
    <>
      <div className="grid grid-cols-2 gap-2 md:grid-cols-4">
        {CARDS.map(([title, field, meaning]) => (
          <BookedFigure
            key={field}
            title={title}
            meaning={meaning}
            amount={summary[field] ?? 0}
            kind="profit"
            className={`text-16 md:text-[18px] ${field === 'credit_card_debt' ? 'text-danger-ink' : ''}`}
          />
        ))}
      </div>
      <div
        className={`flex items-center gap-x-6 gap-y-1 rounded-control px-4 py-3 max-md:flex-col max-md:items-start ${hideProfit ? 'bg-canvas' : ground}`}
      >
        <div className="flex-1">
          <h3 className="finance-heading">Net liquid position</h3>
          <p className="text-11 text-ink-2">
            Cash on hand minus credit-card debt. What you actually have available today, not counting money still to
            collect from clients.
          </p>
        </div>
        <p className={`text-28 font-semibold ${ink}`}>
          <Money amount={left} kind="profit" />
        </p>
      </div>
    </>
  );
}

/**
 * The subtotal comes with the group and isn't added up from the accounts listed below it. The
 * section doesn't break across the two columns, so a heading stays with its accounts.
 */
function Group({ account_type, subtotal, accounts }: AccountBalanceGroup) {
  return (
    <section className="break-inside-avoid pt-2">
      <h3 className="finance-heading flex justify-between gap-3 border-b border-line pb-0.5">
        <span>{account_type}</span>
        <Money amount={subtotal ?? 0} kind="profit" />
      </h3>
      <ul>
        {accounts.map((account) => (
          <Account key={account.id} {...account} />
        ))}
      </ul>
    </section>
  );
}

/**
 * An account with a parent is indented by one step, however deep it lies, and stays where the list
 * has it, so the order of the list must already put it below its parent. The sub type is named
 * only where it adds something: Bank with Checking gives " (Checking)", Bank with Bank gives
 * nothing.
 */
function Account({ name, parent_id, account_type, account_sub_type, display_balance }: AccountBalance) {
  const balance = display_balance ?? 0;
  return (
    <li className="flex justify-between gap-3 py-0.5 text-12">
      <span className={parent_id ? 'pl-4 text-ink-3' : ''}>
        {name}
        {account_sub_type && account_sub_type !== account_type && (
          <small className="text-11 text-ink-3">{` (${account_sub_type})`}</small>
        )}
      </span>
      <Money amount={balance} kind="profit" className={balance < 0 ? 'text-danger-ink' : ''} />
    </li>
  );
}
