import { expect, test } from 'vitest';
import type { Timer } from '#core/records/timer.ts';
import type { ContractHead } from '#core/services/timerLists.ts';
import { sampleContract } from '#testing/samples/contract.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { groupTimersByClientAndContract } from './groupTimersByClientAndContract.ts';

const CLIENTS = new Map([
  ['kes', { id: 'kes', name: 'Kestrel', color: '#1f7a5c' }],
  ['ald', { id: 'ald', name: 'Alder', color: null }],
]);
const contract = (id: number, name: string | null, client_id: string | null, client_name = 'As sent') =>
  sampleContract({ id, name, client_id, client_name, client_color: '#ffffff' });
const CONTRACTS = {
  3: contract(3, 'Support', 'kes'),
  5: contract(5, 'Care', 'kes'),
  8: contract(8, 'Website', 'gone'),
};
const timer = (id: number, effective_contract_id: number | null, others: Partial<Timer> = {}) =>
  sampleTimer({ id, effective_contract_id, client_id: 'kes', client_rate: 80, time_rounded: 1, ...others });

/** "client: contract [timers] hours $dollars, ..." */
const drawn = (...[timers, contracts]: [Timer[], Record<string, ContractHead>]) =>
  groupTimersByClientAndContract(timers, contracts, CLIENTS).map(({ name, contracts: entries }) => {
    const told = entries.map(
      ({ contractId, contract: head, timers: own, total_hours, total_dollars }) =>
        `${head?.name ?? `no record of ${contractId}`} [${own.map(({ id }) => id)}] ${total_hours} $${total_dollars}`,
    );
    return `${name}: ${told.join(', ')}`;
  });

test.each<[what: string, timers: Timer[], contracts: Record<string, ContractHead>, expected: string[]]>([
  ['nothing at all', [], {}, []],
  ['contracts without time', [], CONTRACTS, ['As sent: Website [] 0 $0', 'Kestrel: Care [] 0 $0, Support [] 0 $0']],
  [
    'what has no contract first, apart from contracts that nothing is known of',
    [timer(1, 5), timer(2, 99), timer(3, null), timer(4, 5)],
    { 5: CONTRACTS[5] },
    ['Kestrel: no record of 99 [2] 1 $80, no record of undefined [3] 1 $80, Care [1,4] 2 $160'],
  ],
  [
    "the contract's client before the timer's, billed hours before worked ones",
    [
      timer(1, 3, { client_id: 'ald', invoice_time_rounded: 0.5 }),
      timer(2, null, { client_id: 'ald', client_rate: null }),
    ],
    { 3: CONTRACTS[3] },
    ['Alder: no record of undefined [2] 1 $0', 'Kestrel: Support [1] 0.5 $40'],
  ],
  [
    'no client',
    [timer(1, null, { client_id: null }), timer(2, null, { client_id: 'gone' })],
    {},
    ['(No client): no record of undefined [1] 1 $80', '(No client): no record of undefined [2] 1 $80'],
  ],
])('groups %s', (_, timers, contracts, expected) => {
  expect(drawn(timers, contracts)).toEqual(expected);
});
