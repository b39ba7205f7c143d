import * as contracts from '../contracts.ts';
import { json, query, sends } from './sends.ts';

export const requests = sends(contracts, {
  getContracts: [
    [[], 'GET contracts'],
    [['2026-03'], 'GET contracts', query({ month: '2026-03' })],
  ],
  getContractHistory: [[[7], 'GET contracts/7/history']],
  applyContractRateRetro: [
    [[8, [4, 5]], 'POST contracts/apply-rate-retro', json({ new_contract_id: 8, timer_ids: [4, 5] })],
  ],
  reassignTimersContract: [
    [[[4, 5], 8], 'POST timers/reassign-contract', json({ timer_ids: [4, 5], new_contract_id: 8 })],
  ],
});
