import { expect, test } from 'vitest';
import type { Timer } from '#core/records/timer.ts';
import { invoiceNumber } from '#testing/samples/invoice.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { groupTimersByContract } from '../table/groupTimersByContract.ts';
import { billedTime, sumChosen } from './billedTime.ts';

const billed = { invoice_id: invoiceNumber('1001') };
const time = (id: number, others: Partial<Timer> = {}) =>
  sampleTimer({ id, invoice_time_rounded: 1, client_rate: 100, ...others });
const agreed = (id: number, contract_id: number, others: Partial<Timer> = {}) =>
  time(id, { contract_id, contract_type: 'milestone', contract_amount: 500, ...others });

test("time and a contract's price go onto an invoice once", () => {
  const empty = {
    type: 'retainer',
    name: 'Care plan',
    amount: 1040,
    rate: null,
    project_id: null,
    client_id: null,
  } as const;
  const { groups, hourly } = groupTimersByContract(
    [
      time(2),
      time(1),
      time(3, billed),
      time(4, { is_billable: false }),
      time(15, { status: 'running' }),
      agreed(5, 7),
      agreed(6, 7, billed),
      agreed(16, 7, { status: 'running' }),
      agreed(8, 9),
      agreed(10, 9, billed),
      agreed(13, 14, { contract_type: 'at_cost', contract_amount: null, client_rate: 45 }),
    ],
    [
      { ...empty, id: 9, invoiced_invoice_id: billed.invoice_id },
      { ...empty, id: 11, invoiced_invoice_id: null },
      { ...empty, id: 12, type: 'at_cost', amount: null, invoiced_invoice_id: null },
    ],
  );
  const chosen = { timers: hourly, groups };
  expect(billedTime(chosen)).toEqual({
    timers: [2, 1, 4, 8],
    contract_groups: [
      { contract_id: 7, timer_ids: [5] },
      { contract_id: 11, timer_ids: [] },
      { contract_id: 14, timer_ids: [13] },
    ],
  });
  expect(sumChosen(chosen)).toEqual({
    count: 10,
    leftOut: ['3 invoiced timers', '2 running timers'],
    seconds: 6 * 3600,
    amount: 100 + 100 + 500 + 1040 + 45,
  });
});
