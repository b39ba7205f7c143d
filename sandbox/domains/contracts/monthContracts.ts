import { invalid, type Routes } from '../../call.ts';
import { daysFrom } from '../../daysFrom.ts';
import { companyContracts, companyToday, contractReader } from './contracts.ts';

export const monthContracts: Routes = {
  // Those that existed by the end of the month, on today's terms. A past month shows what they had used by its last day.
  'GET contracts': {
    for: 'owners',
    answer(call) {
      const today = companyToday(call);
      const month = String(call.sent.month || today.slice(0, 7));
      if (!/^\d{4}-(0[1-9]|1[0-2])$/.test(month)) throw invalid({ month: ['The month is not valid.'] });
      const lastDay = daysFrom(new Date(`${month}-01`)).inMonth(1, 0);
      const existed = companyContracts(call).filter(
        // The date of creation counts as it is written, since screens read it so.
        ({ created_at, rates }) => created_at.slice(0, 10) <= lastDay || rates[0]!.start_date <= lastDay,
      );
      return { contracts: existed.map(contractReader(call, lastDay < today ? lastDay : undefined)) };
    },
  },
};
