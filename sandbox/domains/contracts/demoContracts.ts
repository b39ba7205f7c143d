/*
 * Builds the contracts, exclusions and offerings that a sandbox starts with, dated relative to the
 * day on which it starts. Each draft states just what sets its contract apart; contract() turns it
 * into a full row by laying it over blankContract and working out the owner, the rates and the
 * time of creation. offering() does the same for the catalogue with blanks of its own. Ids are
 * written out by hand because the exclusion, the offering link and the tests refer to them by
 * number.
 */
import type { Offering } from '#core/records/contract.ts';
import type { Days } from '../../daysFrom.ts';
import { AGENCY, clientId, projectId } from '../../demoIds.ts';
import { blankContract } from './blankContract.ts';
import type { ContractRecords, ContractRow } from './contractRecords.ts';

/**
 * Rates and the time of creation are left out since contract() derives both from the prices. Apart
 * from id, name and type, a field that a draft omits falls back to blankContract.
 */
type Draft = Omit<Partial<ContractRow>, 'rates' | 'created_at'> &
  Pick<ContractRow, 'id' | 'name' | 'type'> & {
    /**
     * Names one owner by its demo number. contract() tells the two kinds apart by which key is
     * present and sets the other id to null.
     */
    readonly of: { readonly client: number } | { readonly project: number };
    /** Each from the first of a month on, counted from this one. The first also began the contract. */
    readonly prices: readonly (readonly [month: number, rate: number | null, amount?: number])[];
  };

/**
 * With a start in August 2026, the first contract costs 130 from June 2025 and 140 from July 2026.
 * Tests count on such figures, so a changed price or id here breaks them.
 */
export function demoContracts(days: Days): ContractRecords {
  const drafts: readonly Draft[] = [
    {
      id: 1,
      name: 'Ongoing development',
      type: 'hourly',
      of: { client: 1 },
      is_default: true,
      prices: [
        [-14, 130],
        [-1, 140],
      ],
      attachment_url: 'https://example.com/kestrel-development.pdf',
      attachment_label: 'Signed by Kestrel Outdoors',
    },
    // More hours this week than it allows.
    {
      id: 2,
      name: 'Shop care',
      type: 'hourly',
      of: { client: 2 },
      is_default: true,
      period: 'weekly',
      weekly_hours_limit: 6,
      prices: [[-8, 140]],
      notes: 'Anything above six hours a week waits for a word from Birch & Co.',
    },
    // More hours this month than it pays for.
    {
      id: 3,
      name: 'Care plan',
      type: 'retainer',
      of: { project: 1 },
      budgeted_hours: 8,
      prices: [[-5, 130, 1040]],
      offering_id: 1,
    },
    // Its end has passed, and hardly an hour is left of it. The work goes on.
    {
      id: 4,
      name: 'Map relaunch: public beta',
      type: 'milestone',
      of: { project: 1 },
      end_date: days.day(-6),
      budgeted_hours: 17,
      target_margin_pct: 35,
      prices: [[-2, 140, 4200]],
    },
    {
      id: 5,
      name: 'Author pages',
      type: 'fixed_price',
      of: { client: 8 },
      target_margin_pct: 40,
      prices: [[-3, 120, 1800]],
    },
    {
      id: 6,
      name: 'Fund pages, at cost',
      type: 'at_cost',
      of: { client: 3 },
      is_default: true,
      period: 'fixed',
      budgeted_amount: 1500,
      prices: [[-4, null]],
      notes: 'We take no margin from the fund.',
    },
    // Taken out of the shop care project.
    { id: 7, name: 'Photo retouching', type: 'hourly', of: { client: 2 }, prices: [[0, 95]] },
    // Costs more from next month.
    {
      id: 8,
      name: 'Website upkeep',
      type: 'hourly',
      of: { client: 9 },
      is_default: true,
      prices: [
        [-7, 120],
        [1, 130],
      ],
    },
    // The hotel sent us this client and gets its share.
    {
      id: 9,
      name: 'Offline maps',
      type: 'milestone',
      of: { project: 1 },
      prices: [[-3, 140, 1800]],
      commission_percent: 10,
      commission_recipient_type: 'client',
      commission_recipient_id: clientId(9),
      commission_recipient_name: 'Harbour Lane Hotel',
    },
    {
      id: 10,
      name: 'Monthly newsletter',
      type: 'retainer',
      of: { client: 4 },
      status: 'closed',
      end_date: days.day(-40),
      budgeted_hours: 4,
      prices: [[-16, 120, 480]],
    },
  ];

  // Contract 3 repeats the figures of offering 1, 8 hours at 130 making 1040, and its offering_id
  // is only a link.
  return {
    contracts: drafts.map((draft) => contract(draft, days)),
    excludedContracts: [{ project_id: projectId(2), contract_id: 7 }],
    offerings: [
      {
        ...offering(1, 'Care plan', 'CARE', 'retainer'),
        description: 'Updates, backups and eight hours of small changes every month.',
        rate: 130,
        amount: 1040,
        budgeted_hours: 8,
        period: 'monthly',
      },
      {
        ...offering(2, 'Discovery workshop', 'DISCO', 'fixed_price'),
        description: 'Two days with your team, and a written plan a week later.',
        amount: 2400,
      },
      { ...offering(3, 'Print layout', null, 'hourly'), rate: 95, status: 'archived' },
    ],
  };
}

/**
 * A draft needs at least one price, and the earliest must come first: the date of creation is
 * taken from it.
 */
function contract({ of, prices, ...terms }: Draft, days: Days): ContractRow {
  // Rate ids are ten times the contract's id plus the place, so contract 1 has 10 and 11. More
  // than ten prices would run into the ids of the next contract.
  const rates = prices.map(([month, rate, amount = null], place) => ({
    id: terms.id * 10 + place,
    rate,
    amount,
    start_date: days.inMonth(month, 1),
  }));
  // The blanks come first so that the draft's terms replace them. Sorting the two times as text
  // picks the earlier: a contract that starts this month would otherwise, on the morning of the
  // first, have been created later that day.
  return {
    ...blankContract,
    client_id: 'client' in of ? clientId(of.client) : null,
    project_id: 'project' in of ? projectId(of.project) : null,
    ...terms,
    rates,
    created_at: [`${rates[0]!.start_date} 14:05:00`, days.ago(0)].sort()[0]!,
  };
}

/**
 * Callers spread this first and put their own fields after it, which then win, as the archived
 * status of the third offering does.
 */
function offering(id: number, name: string, short_code: string | null, type: Offering['type']) {
  return {
    id,
    company_id: AGENCY,
    name,
    short_code,
    description: null,
    type,
    rate: null,
    amount: null,
    budgeted_hours: null,
    budgeted_amount: null,
    period: null,
    status: 'active' as const,
  };
}
