/*
 * Draws the page with the payable timers, the payments to workers, an insight and a Coinbase
 * reconciliation, one tab at a time. The timers and the payments share the one choice and answer
 * that usePayableList holds, and the filter panel sets that choice through setFilter. The tab bar
 * and the toast change the view through open, which hands the step to the guard, whereas the way
 * from a payment to its timers sets the choice and the view directly. A timer that is saved or
 * deleted in the modal is put into or taken out of the loaded list by changeTimers.
 */
import { Receipt } from 'lucide-react';
import { useState } from 'react';
import { EarlierNotice } from '#components/reports/EarlierNotice.tsx';
import { takeSavedTimer } from '#components/reports/takeSavedTimer.ts';
import { useLoadedClients } from '#components/reports/useLoadedClients.ts';
import { EditTimerModal } from '#components/timers/edit/EditTimerModal.tsx';
import { counted } from '#core/lib/counted.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { FrameQuestions, useGuardedSteps } from '#ui/hooks/useGuardedSteps.ts';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { useSelection } from '#ui/lists/useSelection.ts';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { toastWithStep } from '#ui/toasts/toasts.ts';
import { BegunPayments } from './BegunPayments.tsx';
import { CoinbaseReconcilePanel } from './coinbase/CoinbaseReconcilePanel.tsx';
import { PayableInsight } from './insight/PayableInsight.tsx';
import { ListFailure } from './ListFailure.tsx';
import { PayableFilterPanel } from './PayableFilterPanel.tsx';
import { PAYABLE_PANEL, type PayableTab, PayableTabs, tabId } from './PayableTabs.tsx';
import { PayablePaymentsTab } from './payments/PayablePaymentsTab.tsx';
import { PayableTimers } from './timers/PayableTimers.tsx';
import { useChoiceName } from './useChoiceName.ts';
import { usePayableList } from './usePayableList.ts';
import type { MadePayments } from './widenFilters.ts';

/**
 * Both parts are one state, since show replaces them together: a tab chosen without `made` drops
 * the payments that were asked for before.
 */
interface View {
  readonly tab: PayableTab;
  /** Payments that the person has asked to see. */
  readonly made?: MadePayments;
}

/** What the company owes its people for their time, and how they were paid. */
export default function PayablePage() {
  useLoadedClients();
  const { getItem } = useAppContext();
  const [{ tab, made }, show] = useState<View>({ tab: 'timers' });
  const list = usePayableList();
  const { answer, choice, isLoading, changeTimers } = list;
  const selection = useSelection<Timer['id']>(); // stays while another tab is in view
  // The modal is drawn all the time and gets undefined while no timer is open.
  const [opened, setOpened] = useState<Timer>();
  const { questions, guard } = useGuardedSteps();
  const nameOf = useChoiceName();
  // The toast holds on to this function beyond the render that made it, so the tab and the choice
  // it compares must be those of the moment it is called.
  const open = useSteadyCallback((view: View) =>
    guard(() => {
      // From the timers to the insight and back, the choice still has the tab "timers", and
      // applyFilter returns the same choice for an equal filter, so nothing new would be loaded
      // without this. From the timers to the payments the choice has another tab, and applyFilter
      // raises `load` by itself.
      if (view.tab !== tab && view.tab === choice?.tab) list.refresh(); // people may have been paid in the tab between
      show(view);
    }),
  );
  const signalUntilLeft = useSignalUntilLeft();
  /** The filters of the payments may hide what was just made. */
  const tellOfPayments = (payments: MadePayments) => {
    // One person gives "Payment recorded"; for three the words come from counted(3, 'payment').
    const { length } = payments.people;
    const what = length > 1 ? counted(length, 'payment') : 'Payment';
    const openThem = () => open({ tab: 'payments', made: payments });
    // The button of the toast sets state of this page, hence the signal that goes along with it.
    toastWithStep(`${what} recorded`, 'Open', openThem, { signal: signalUntilLeft() });
  };
  // Gives false while nothing has failed, which React draws as nothing.
  const failureOf = (what: string) => list.failure !== undefined && <ListFailure what={what} list={list} />;

  // The filter panel stays the same instance between timers and payments, where only its viewMode
  // changes, but it is mounted anew after the insight or the Coinbase tab. The payments tab is
  // told by isShown whether it is in view instead of being unmounted.
  return (
    <main className="tlm-main flex flex-col gap-3">
      <h1 className="sr-only">Payable</h1>
      <PayableTabs tab={tab} onChoose={(chosen) => open({ tab: chosen })} />
      {(tab === 'timers' || tab === 'payments') && (
        <PayableFilterPanel viewMode={tab} made={made} onChangeFilter={list.setFilter} />
      )}
      <div
        id={PAYABLE_PANEL}
        role="tabpanel"
        aria-labelledby={tabId(tab)}
        tabIndex={-1} // gets the focus of what leads to another list
        className="flex flex-col gap-3 outline-none"
      >
        {(tab === 'timers' || tab === 'payments') && !list.isStale && !choice?.payment && <BegunPayments />}
        {tab === 'timers' && (
          <>
            {choice?.payment && (
              <p className="tlm-notice">
                <Receipt className="tlm-i" />
                <span className="flex-1">Timers of {nameOf(choice)}</span>
                <button
                  ref={passFocusOn}
                  type="button"
                  className="tlm-btn btn-secondary btn-sm"
                  onClick={list.showPeriod}
                >
                  Show all
                </button>
              </p>
            )}
            {!list.isStale && <EarlierNotice state="unpaid" earlier={answer?.past_uninvoiced} />}
            <PayableTimers
              timers={answer?.timers}
              isLoading={isLoading}
              failure={failureOf('payable timers')}
              selection={selection}
              changeTimers={changeTimers}
              refresh={list.refresh}
              onPaid={tellOfPayments}
              onOpen={setOpened}
            />
          </>
        )}
        <PayablePaymentsTab
          isShown={tab === 'payments'}
          isLoading={isLoading}
          failure={failureOf('payments')}
          refresh={list.refresh}
          onShowTimersByPaymentId={(id) => {
            // Looked up in the store at the time of the click; the result is undefined if the
            // payment is no longer there.
            list.showPaidBy(getItem('payments').find((payment) => payment.id === id));
            // Needed besides the choice, which doesn't move the view. applyFilter keeps a chosen
            // payment through just this change, from payments to timers, so the panel's filter for
            // the new tab doesn't replace it.
            show({ tab: 'timers' });
          }}
        />
        {tab === 'insight' && <PayableInsight />}
        <FrameQuestions value={questions}>{tab === 'coinbase' && <CoinbaseReconcilePanel />}</FrameQuestions>
      </div>
      <EditTimerModal
        timer={opened}
        onClose={() => setOpened(undefined)}
        onUpdateTimer={(saved) => changeTimers((timers) => takeSavedTimer(timers, saved))}
        onDeleteTimer={(gone) => changeTimers((timers) => timers.filter(({ id }) => id !== gone))}
      />
    </main>
  );
}
