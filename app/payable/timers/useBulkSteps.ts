import { useState } from 'react';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { changeRates } from '#components/reports/changeRates.ts';
import { offerUndo } from '#components/reports/offerUndo.ts';
import { wasDone } from '#components/reports/wasDone.ts';
import { inThisPage, keptAsText, keptInBoth, type Unanswered } from '#core/api/createOnce.ts';
import { explained } from '#core/api/explained.ts';
import { counted } from '#core/lib/counted.ts';
import { sameId } from '#core/lib/sameId.ts';
import { dayIn } from '#core/lib/time.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import { markTimersReviewed, setTimerReviewer } from '#core/services/timerLists.ts';
import { markTimersUnpaid, type PaymentDetails } from '#core/services/workerPayments.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { MadePayments } from '../widenFilters.ts';
import { loadTimersAnew } from './loadTimersAnew.ts';
import { payTimers, type SentPayment } from './payTimers.ts';
import { unpaidWarning } from './unpaidWarning.ts';
import { warnOfLastTimers } from './warnOfLastTimers.ts';

export interface TimerChanges {
  /** For what the server has taken. */
  readonly changeTimers: (edit: (timers: readonly Timer[]) => readonly Timer[]) => void;
  readonly deselect: (ids: readonly Timer['id'][]) => void;
  /** Has the list loaded anew. */
  readonly refresh: () => void;
  readonly onPaid: (made: MadePayments) => void;
}

/** What can be done with many timers at once. */
export function useBulkSteps({ changeTimers, deselect, refresh, onPaid }: TimerChanges) {
  const me = useAppContext().state.userData?.companyUser.id ?? null;
  const moneyText = useMoneyText();
  const [unanswered] = useState(() => inThisPage<SentPayment>());

  const changeAll = (timers: readonly Timer[], change: Partial<Timer>) => {
    const changed = new Set(idsOf(timers));
    changeTimers((all) => all.map((timer) => (changed.has(timer.id) ? { ...timer, ...change } : timer)));
  };
  const finish = (timers: readonly Timer[], change: Partial<Timer>) => {
    changeAll(timers, change);
    deselect(idsOf(timers));
    refresh();
  };
  const fail = (answer: ServiceFailure, text: string) => {
    refresh(); // without an answer it may have been done
    toastFailure(explained(answer), text);
  };

  return {
    async pay(timers: readonly Timer[], details: PaymentDetails, draft: Unanswered<string>): Promise<Refusal | void> {
      const paid = timers.map(({ id, company_user_id }) => ({ id, company_user_id }));
      const { outcome, answer } = await payTimers({ timers: paid, details }, keptInBoth(keptAsText(draft), unanswered));
      if (outcome === 'done') {
        finish(timers, { is_paid: true });
        return onPaid(madePayments(timers, details));
      }
      refresh(); // somebody else may have paid them
      return explained(answer);
    },

    async markUnpaid(timers: readonly Timer[]) {
      const writeMoney = (amount: number | null) => moneyText(amount, 'workerRate');
      const isMeant = await confirmed({
        title: `Mark ${counted(timers.length, 'timer')} unpaid?`,
        message: unpaidWarning(timers, writeMoney),
        warning: warnOfLastTimers(timers, writeMoney),
        confirmLabel: 'Mark Unpaid',
      });
      if (!isMeant) return;
      const answer = await markTimersUnpaid(idsOf(timers));
      if (!answer.success && !(await wasDone(answer, timers, ({ is_paid }) => !is_paid, loadTimersAnew))) {
        return fail(answer, "The timers couldn't be marked as unpaid.");
      }
      finish(timers, { is_paid: false });
    },

    async markReviewed(timers: readonly Timer[]) {
      const answer = await markTimersReviewed(idsOf(timers));
      if (!answer.success && !(await wasDone(answer, timers, isReviewed, loadTimersAnew))) {
        return fail(answer, "The timers couldn't be marked as reviewed.");
      }
      const reviewed = timers.filter(({ reviewed_by_company_user_id: reviewer }) => !reviewer);
      finish(timers, { reviewed_by_company_user_id: me });
      if (reviewed.length === 0) return;
      offerUndo({
        message: `${counted(reviewed.length, 'timer')} marked as reviewed`,
        timers: reviewed,
        loadAnew: loadTimersAnew,
        isAsBefore: (now) => !isReviewed(now),
        isAsLeft: ({ is_paid, reviewed_by_company_user_id: reviewer }) => !is_paid && sameId(reviewer, me),
        restore: (left) =>
          left.map(({ id }) => {
            const review = { timer_id: id, reviewed_by_company_user_id: null };
            return () => setTimerReviewer(review);
          }),
        failureText: "The review couldn't be taken back.",
        onUndone: refresh,
      });
    },

    async setRate(timers: readonly Timer[], rate: number): Promise<Refusal | void> {
      return changeRates({
        field: 'user_rate',
        rate,
        timers,
        loadAnew: loadTimersAnew,
        isSettled: ({ is_paid }) => is_paid,
        listedRate: ({ user_rate }) => user_rate,
        message: 'Adjust user rate successfully.',
        onChanged: () => changeAll(timers, { user_rate: rate }),
        refresh,
      });
    },
  };
}

function madePayments(timers: readonly Timer[], details: PaymentDetails): MadePayments {
  const { payed_at = '', amount_to_send: sent = details.amount } = 'type' in details ? details : {};
  return {
    people: [...new Set(timers.map(({ company_user_id }) => company_user_id))],
    day: payed_at || dayIn(0),
    isSettled: Number(sent) >= Number(details.amount),
  };
}

const isReviewed = (timer: Timer) => Boolean(timer.reviewed_by_company_user_id);
const idsOf = (timers: readonly Timer[]) => timers.map(({ id }) => id);
