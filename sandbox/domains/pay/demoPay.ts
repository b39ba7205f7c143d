/*
 * Builds the demo records of pay: two payments, the transactions of the second, a connected
 * Coinbase wallet with two sends, and one payout address. Dates are counted back through `days`,
 * so they move with the clock that it was made for. Each call makes new arrays and rows, which the
 * caller may change without touching those of another call.
 */
import type { Days } from '../../daysFrom.ts';
import { AGENCY, who } from '../../demoIds.ts';
import type { PayRecords } from './payRecords.ts';

/**
 * Stands both as the target of a send and as the payout address of Tomas. The two must stay equal,
 * or that send would be listed as unmatched.
 */
const WORKER_ADDRESS = '0x5b1e07c94ad2f3860e7d1c25b9a48f60d3e7215c';

export function demoPay(days: Days): PayRecords {
  // `daysAgo` is positive and negated here. Both transactions belong to payment 2, and their fees
  // of 1.2 add up to its 2.4.
  const transaction = (id: number, amount: number, daysAgo: number, check_no: string) => ({
    id,
    payment_id: 2,
    type: 'wise' as const,
    check_no,
    amount,
    fee: 1.2,
    paid_at: days.day(-daysAgo),
    paid_by_company_user_id: who.mara,
    created_at: days.at(-daysAgo, '16:30'),
    detail: null,
    deleted_at: null,
  });

  // The sums have to agree: of payment 2, 385 − 135 = 250 was sent, which is 150 + 100 in
  // transactions. Payment 1 has none, so its 382.50 counts as sent under its own `check_no`.
  return {
    workerPayments: [
      {
        id: 1,
        type: 'ach',
        check_no: 'ACH-55207',
        amount: 382.5,
        left_amount: 0,
        fee: 0,
        payed_at: days.day(-12),
        status: 'PAID',
        company_user_id: who.tomas,
        paid_by_company_user_id: who.mara,
        created_at: days.at(-12, '16:10'),
        detail: null,
        deleted_at: null,
      },
      {
        id: 2,
        type: 'wise',
        check_no: null,
        amount: 385,
        left_amount: 135,
        fee: 2.4,
        payed_at: days.day(-8),
        status: 'UNPAID',
        company_user_id: who.theo,
        paid_by_company_user_id: who.mara,
        created_at: days.at(-8, '16:00'),
        detail: null,
        deleted_at: null,
      },
    ],
    workerTransactions: [transaction(1, 150, 8, 'WISE-7720415'), transaction(2, 100, 1, 'WISE-7731968')],
    coinbase: [
      {
        company_id: AGENCY,
        label: 'Contractor payouts',
        account_id: 'usdc-payouts',
        connected_at: days.at(-64, '16:45'),
        accounts: [
          { id: 'usdc-payouts', name: 'Payouts', currency: 'USDC', balance: 2140 },
          { id: 'btc-reserve', name: 'Reserve', currency: 'BTC', balance: 0.0412 },
        ],
        sends: [
          {
            coinbase_tx_id: 'send-7f02',
            account_id: 'usdc-payouts',
            usd_value: 180,
            created_at: days.at(-3, '18:22'),
            network: 'base',
            network_status: 'confirmed',
            to_address: WORKER_ADDRESS,
            tx_hash: '0x9c41d07be2358af6610c4b97de85f3a27b6e90c1d4f8352a6b0e7c19f5d2843e',
            note: null,
          },
          // Nobody's payout address.
          {
            coinbase_tx_id: 'send-7e9a',
            account_id: 'usdc-payouts',
            usd_value: 95,
            created_at: days.at(-10, '15:05'),
            network: 'ethereum',
            network_status: 'confirmed',
            to_address: '0xc2870e5f19bd436a7c08e1f4925ab3d6807e4f1b',
            tx_hash: '0x27be6f90d1c4a8530e9f7b12c6d584a3f07e1b9c2d685a4f3e0b7c81d9f2a564',
            note: 'Icons for the trail signs',
          },
        ],
      },
    ],
    payoutAddresses: [{ company_user_id: who.tomas, label: 'Base', address: WORKER_ADDRESS }],
  };
}
