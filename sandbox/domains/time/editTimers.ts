/*
 * Answers the requests that create, correct, review, delete and reassign timers. A handler first
 * finds the rows that the caller may reach, then checks whether the change is allowed, and only
 * then writes through the functions of `changeTimers.ts`. Two different checks apply:
 * `refuseFixed` judges the fields about to change, while `whyFixed` judges the timer as a whole
 * and is the stricter one, since a review or an open invoice is enough for it.
 */
import { found, invalid, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { companyContracts } from '../contracts/contracts.ts';
import { withRaisedTotal } from '../invoices/withRaisedTotal.ts';
import { addTimer, changeTimer, changeTimers, removeTimer } from './changeTimers.ts';
import { refuseFixed, whyFixed } from './fixedTime.ts';
import { UNREVIEWED } from './reviewAfter.ts';
import { draftTimer, sentFields } from './timerFields.ts';
import { ownTimer, timerRecord, visibleTimer, visibleTimers } from './timers.ts';
import { canBill, timerTerms } from './timerTerms.ts';

/** Correcting, reviewing and deleting. */
export const editTimers: Routes = {
  'POST timer/save/ajax': {
    for: 'staff',
    answer(call) {
      const draft = draftTimer(call);
      // The sent fields are read against the draft and then laid over it, so the draft fills in
      // whatever was not sent.
      const timer = { ...draft, ...sentFields(draft, call) };
      if (timer.duration === 0) throw invalid({ duration: ['Enter a duration first.'] });
      return {
        timer: timerRecord(
          withRaisedTotal(timer.invoice_id, call, () => addTimer(timer, call)),
          call,
        ),
      };
    },
  },

  'POST timer/save/<id>': {
    for: 'staff',
    answer(call) {
      const row = ownTimer(call);
      const fields = sentFields(row, call);
      // `refuseFixed` goes by which keys `fields` has, not by their values. A key left in it
      // counts as a change, even with the value the row already has.
      refuseFixed(row, fields, call);
      const changed = withRaisedTotal(fields.invoice_id, call, () => changeTimer(row, fields, call));
      return { timer: timerRecord(changed, call), timers: [] };
    },
  },

  // Lifts a short timer to a whole number of minutes. It never takes time away, which a page may not have seen yet.
  'PATCH timers/<id>': {
    for: 'staff',
    answer(call) {
      const row = ownTimer(call);
      const value = Number(call.sent.value);
      if (call.sent.attribute !== 'duration' || !Number.isInteger(value)) {
        throw invalid({ attribute: ['Only the duration can be set, in seconds.'] });
      }
      // This comes before `refuseFixed`, so a paid or invoiced timer that is long enough gets a
      // normal answer instead of a 409. With 4500 seconds, a value of 600 returns here and 4501
      // goes on.
      if (row.duration >= value) return { timers: timerRecord(row, call) };
      refuseFixed(row, { duration: value }, call);
      return { timers: timerRecord(changeTimer(row, { duration: value }, call), call) };
    },
  },

  'GET timer/<id>/check-delete': {
    for: 'staff',
    answer(call) {
      // The same test as in the deletion below, so that a page is told beforehand what the
      // deletion would answer.
      const reason = whyFixed(ownTimer(call), call);
      return {
        can_delete: !reason,
        protected_count: reason ? 1 : 0,
        ...(reason && { message: `${reason} It can no longer be deleted.` }),
      };
    },
  },

  'DELETE timers/<id>': {
    for: 'staff',
    answer(call) {
      const row = ownTimer(call);
      const reason = whyFixed(row, call);
      if (reason) throw new Refusal(409, `${reason} It can no longer be deleted.`);
      removeTimer(row, call);
      return {};
    },
  },

  'POST review_timer': {
    for: 'owners',
    needs: ['timer_id'],
    answer(call) {
      const row = visibleTimer(call.sent.timer_id, call);
      // The sent id only says whether to review or to take the review back; the reviewer recorded
      // is the person signed in.
      const isReviewed = Boolean(call.sent.reviewed_by_company_user_id);
      if (row.status === 'running') throw new Refusal(409, 'This timer is still running.');
      const review = isReviewed
        ? { reviewed_at: serverTime(call.clock.now()), reviewed_by_company_user_id: call.me.id }
        : UNREVIEWED;
      changeTimer(row, review, call);
      return {};
    },
  },

  'POST timers/reassign-contract': {
    for: 'owners',
    needs: ['timer_ids', 'new_contract_id'],
    answer(call) {
      const { sent, records } = call;
      // Takes a single id as well as a list, and ids sent as text.
      const ids = [sent.timer_ids].flat().map(Number);
      const { id: contract_id, name } = found(
        companyContracts(call).find(({ id }) => id === Number(sent.new_contract_id)),
        'Contract',
      );
      const rows = visibleTimers(call).filter((row) => ids.includes(row.id) && !whyFixed(row, call));
      // Time that belongs to no client yet goes to the contract's.
      const stranger = rows.find((row) => timerTerms(row, records).client && !canBill(contract_id, row, records));
      // Thrown before anything is written, so one unsuitable timer keeps the whole selection where
      // it was.
      if (stranger) throw new Refusal(409, `"${name}" does not hold for the client of timer ${stranger.id}.`);
      changeTimers(
        rows.map((row) => [row, { contract_id }]),
        call,
      );
      // Skipped are the ids without a changed row: fixed timers, ones the caller can't see, and
      // repeats. For [1, 1] that is one updated, one skipped.
      return { updated: rows.length, skipped: ids.length - rows.length };
    },
  },
};
