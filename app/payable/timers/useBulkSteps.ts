/*
 * Holds the steps for many timers at once: paying, marking as unpaid, marking as reviewed and
 * setting a rate. Paying and reviewing compare the timers on the server with those shown, and stop
 * with a message when they differ; marking as unpaid asks for a confirmation instead. When one of
 * these three succeeds, `finish` edits the list, unticks the timers and loads anew. Failures load
 * anew too, because a request without an answer may still have worked.
 */
import { useState } from 'react';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { changeRates } from '#components/reports/changeRates.ts';
import { offerUndo } from '#components/reports/offerUndo.ts';
import { wasDone } from '#components/reports/wasDone.ts';
import { inThisPage, keptAsText, keptInBoth, type Unanswered } from '#core/api/createOnce.ts';
import { explained } from '#core/api/explained.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { counted } from '#core/lib/counted.ts';
import { totalEarned } from '#core/lib/earnedAmount.ts';
import { findRateError } from '#core/lib/findRateError.ts';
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
import { toastError } from '#ui/toasts/toasts.ts';
import { usePayee } from '../usePayee.ts';
import type { MadePayments } from '../widenFilters.ts';
import { loadTimersAnew } from './loadTimersAnew.ts';
import { payTimers, type SentPayment } from './payTimers.ts';
import { timeChanges } from './timeChanges.ts';
import { unpaidWarning } from './unpaidWarning.ts';
import { warnOfLastTimers } from './warnOfLastTimers.ts';

export interface TimerChanges {
  /** For what the server has taken. */
  readonly changeTimers: (edit: (timers: readonly Timer[]) => readonly Timer[]) => void;
  readonly deselect: (ids: readonly Timer['id'][]) => void;
  /** Has the list loaded anew. */
  readonly refresh: () => void;
  /**
   * Called after the list has been edited and the timers unticked.
   */
  readonly onPaid: (made: MadePayments) => void;
}

/** What can be done with many timers at once. */
export function useBulkSteps({ changeTimers, deselect, refresh, onPaid }: TimerChanges) {
  const me = useAppContext().state.userData?.companyUser.id ?? null;
  const moneyText = useMoneyText();
  const payeeOf = usePayee();
  // What `timeChanges` needs except `findObstacle`, which paying and reviewing each add, as
  // different things stand in their way.
  const wording = {
    nameOf: (id: Timer['company_user_id']) => payeeOf(id).name,
    writeMoney: (amount: number | null) => moneyText(amount, 'workerRate'),
  };
  // The state keeps one store across renders, so that a payment left without an answer is still
  // known at the next try.
  const [unanswered] = useState(() => inThisPage<SentPayment>());

  // Edits only the listed timers with these ids. They are copied, not altered, so the `timers` a
  // step was given keep their old values; `markReviewed` relies on that.
  const changeAll = (timers: readonly Timer[], change: Partial<Timer>) => {
    const changed = new Set(idsOf(timers));
    changeTimers((all) => all.map((timer) => (changed.has(timer.id) ? { ...timer, ...change } : timer)));
  };
  // The edit comes first, so the list shows the result before the refresh has its answer.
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
    /** Where they aren't any more what stood on the screen, nothing is paid, and `takeNewest` gets those that still can be. */
    async pay(
      timers: readonly Timer[],
      details: PaymentDetails,
      draft: Unanswered<string>,
      takeNewest: (timers: readonly Timer[]) => void,
    ): Promise<Refusal | void> {
      // `payTimers` calls this with the timers as they are now, before it sends anything;
      // undefined lets the payment go on. The rates are checked against the amount only if nothing
      // has changed, and that error is also put under `amount`.
      const findObstacle = (newest: readonly Timer[]) => {
        const changes = timeChanges(timers, newest, { ...wording, findObstacle: whyNotPaid });
        if (!changes) {
          const error = findRateError(newest, Number(details.amount), wording.nameOf);
          return error ? { ...ownRefusal(error), errors: { amount: [error] } } : undefined;
        }
        // Only what stands in the way of paying counts here: a timer with a new rate stays, at
        // that rate. If one of three timers at $20 each is paid by now, `takeNewest` gets the
        // other two and the message offers $40. If none is left, it isn't called.
        const left = newest.filter((timer) => !whyNotPaid(timer));
        if (left.length > 0) takeNewest(left);
        const sum = left.length > 0 ? wording.writeMoney(totalEarned(left)) : 'None of it';
        return ownRefusal(`Changed since: ${changes}. Nothing was paid. ${sum} can be paid now.`);
      };
      // `payTimers` compares this with the try before it, so it holds only what is needed to find
      // the timers again: a new note doesn't make it another payment.
      const paid = timers.map(({ id, company_user_id, report_at }) => ({ id, company_user_id, report_at }));
      const { outcome, answer } = await payTimers(
        { timers: paid, details },
        findObstacle,
        keptInBoth(keptAsText(draft), unanswered),
      );
      if (outcome === 'done') {
        finish(timers, { is_paid: true });
        return onPaid(madePayments(timers, details));
      }
      refresh(); // somebody else may have paid them
      return explained(answer);
    },

    async markUnpaid(timers: readonly Timer[]) {
      const isMeant = await confirmed({
        title: `Mark ${counted(timers.length, 'timer')} unpaid?`,
        message: unpaidWarning(timers, wording.writeMoney),
        warning: warnOfLastTimers(timers, wording),
        confirmLabel: 'Mark Unpaid',
      });
      if (!isMeant) return;
      const answer = await markTimersUnpaid(idsOf(timers));
      // A failure isn't final: if `wasDone` finds the timers unpaid after all, the step goes on as
      // after a success.
      if (!answer.success && !(await wasDone(answer, timers, ({ is_paid }) => !is_paid, loadTimersAnew))) {
        return fail(answer, "The timers couldn't be marked as unpaid.");
      }
      finish(timers, { is_paid: false });
    },

    async markReviewed(timers: readonly Timer[]) {
      const newest = await loadTimersAnew(timers);
      if (!newest.success) return fail(newest, "The timers couldn't be marked as reviewed.");
      // A timer that is paid by now doesn't stop a review, but one that is running again does, and
      // so does a changed duration, rate or person.
      const changes = timeChanges(timers, newest.timers, { ...wording, findObstacle: whyNotReviewed });
      if (changes) {
        refresh();
        return toastError(`Changed since: ${changes}. Nothing was marked as reviewed.`);
      }
      const answer = await markTimersReviewed(idsOf(timers));
      if (!answer.success && !(await wasDone(answer, timers, isReviewed, loadTimersAnew))) {
        return fail(answer, "The timers couldn't be marked as reviewed.");
      }
      // Those that had a reviewer before are left out, so that undoing doesn't take away older
      // reviews: of five ticked timers with two reviewed, the message counts three.
      const reviewed = timers.filter(({ reviewed_by_company_user_id: reviewer }) => !reviewer);
      finish(timers, { reviewed_by_company_user_id: me });
      if (reviewed.length === 0) return;
      offerUndo({
        message: `${counted(reviewed.length, 'timer')} marked as reviewed`,
        timers: reviewed,
        loadAnew: loadTimersAnew,
        isAsBefore: (now) => !isReviewed(now),
        // A timer that has since been paid, or has another reviewer, keeps its review.
        isAsLeft: ({ is_paid, reviewed_by_company_user_id: reviewer }) => !is_paid && sameId(reviewer, me),
        // These are functions, so no request is sent until the undo calls them.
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
        // Uses `changeAll` and not `finish`, so the timers stay ticked for a next step, such as
        // paying them.
        onChanged: () => changeAll(timers, { user_rate: rate }),
        refresh,
      });
    },
  };
}

/**
 * Sums up a payment for `onPaid`, with each person once. It is settled when no less is sent than
 * the amount: 80 of 100 isn't, and without `amount_to_send` it is. `Number` makes this a
 * comparison of numbers even where the form gives text.
 */
function madePayments(timers: readonly Timer[], details: PaymentDetails): MadePayments {
  const { amount, amount_to_send: sent = amount } = details;
  // Not all kinds of details have a `payed_at`. Where it is missing or empty, `dayIn(0)` is taken.
  const day = 'payed_at' in details && details.payed_at;
  return {
    people: [...new Set(timers.map(({ company_user_id }) => company_user_id))],
    day: day || dayIn(0),
    isSettled: Number(sent) >= Number(amount),
  };
}

const whyNotReviewed = ({ status }: Timer) => (status === 'running' ? 'running again' : undefined);

/**
 * Gives the first reason only: a paid timer is told as paid, whatever its status or review.
 */
function whyNotPaid(timer: Timer): string | undefined {
  if (timer.is_paid) return 'paid by now';
  return whyNotReviewed(timer) ?? (isReviewed(timer) ? undefined : 'not reviewed any more');
}

const isReviewed = (timer: Timer) => Boolean(timer.reviewed_by_company_user_id);
const idsOf = (timers: readonly Timer[]) => timers.map(({ id }) => id);
