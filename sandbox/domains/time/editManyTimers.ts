import { Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { amount, readFields } from '../../sentFields.ts';
import { changeTimers } from './changeTimers.ts';
import { refuseFixed } from './fixedTime.ts';
import { namedTimers } from './timers.ts';

/** What owners do with the timers that they have ticked in a list: with all of them, or with none. */
export const editManyTimers: Routes = {
  'POST timers/markreviewed': {
    for: 'owners',
    needs: ['timers'],
    answer(call) {
      const rows = namedTimers(call.sent.timers, call);
      const running = rows.find((row) => row.status === 'running');
      if (running) throw new Refusal(409, `Timer ${running.id} is still running.`);
      const review = { reviewed_at: serverTime(call.clock.now()), reviewed_by_company_user_id: call.me.id };
      changeTimers(
        rows.filter((row) => !row.reviewed_at).map((row) => [row, review]),
        call,
      );
      return {};
    },
  },
  'POST timers/adjust-user-rate': adjustRate('user_rate'),
  'POST timers/adjust-client-rate': adjustRate('client_rate'),
};

/** Without a rate, timers go back to the one that holds for their person or their client. */
function adjustRate(field: 'user_rate' | 'client_rate'): Routes[string] {
  return {
    for: 'owners',
    needs: ['timers'],
    answer(call) {
      const rate = readFields({ [field]: amount }, call.sent)[field] ?? null;
      const rows = namedTimers(call.sent.timers, call).filter((row) => row[field] !== rate);
      for (const row of rows) refuseFixed(row, { [field]: rate }, call);
      changeTimers(
        rows.map((row) => [row, { [field]: rate }]),
        call,
      );
      return {};
    },
  };
}
