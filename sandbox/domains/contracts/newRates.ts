/*
 * Lets owners apply a contract's current prices to tracked time that had kept its old rate when
 * the price changed. The contract holds such rates in kept_rates under the timer's id; dropping an
 * entry lets the price of the timer's day count again.
 */
import { found, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { changeTimers } from '../time/changeTimers.ts';
import { hoursOf, timerTerms } from '../time/timerTerms.ts';
import { notifyOwners } from './contractRoutes.ts';
import { companyContracts } from './contracts.ts';

export const newRates: Routes = {
  // Moves time that kept its rate through a change to the price of its day. What an invoice or somebody has fixed stays.
  'POST contracts/apply-rate-retro': {
    for: 'owners',
    needs: ['new_contract_id', 'timer_ids'],
    answer(call) {
      const { records, sent } = call;
      const row = found(
        companyContracts(call).find(({ id }) => id === Number(sent.new_contract_id)),
        'Contract',
      );
      const ids = new Set([sent.timer_ids].flat().map(Number));
      // Ids that are unknown, invoiced, priced by hand or under another contract are passed over
      // without an error, and the answer counts just the rest.
      const timers = records.timers.filter(
        (timer) =>
          ids.has(timer.id) &&
          !timer.invoice_id &&
          timer.client_rate === null &&
          timerTerms(timer, records).contract?.id === row.id,
      );
      // The keys of kept_rates come back from Object.entries as text, so numeric ids would match
      // none of them.
      const moved = new Set(timers.map(({ id }) => String(id)));
      const kept = Object.entries(row.kept_rates).filter(([id]) => !moved.has(id));
      const changed = change(records.contracts, row, { kept_rates: Object.fromEntries(kept) });
      changeTimers(
        timers.map((timer) => [timer, { client_rate: null }]),
        call,
      );
      notifyOwners(changed, 'updated', call);
      return { updated: timers.length, hours: hoursOf(timers) };
    },
  },
};
