import { expect, test } from 'vitest';
import type { PayableFilters } from './payableFilters.ts';
import { type MadePayments, widenFilters } from './widenFilters.ts';

const JANUARY: PayableFilters = {
  selectedUsers: [],
  startDate: '2027-01-01',
  endDate: '2027-01-31',
  anytime: false,
  showPaid: false,
  notUser: false,
  isActiveUser: true,
};
const ANYTIME = { startDate: '', endDate: '', anytime: true };
const PART: MadePayments = { people: [7, 8], day: '2027-01-31', isSettled: false };

test.each<[string, Partial<PayableFilters>, Partial<MadePayments>, Partial<PayableFilters>]>([
  ['stay when they list it', {}, {}, {}],
  ['show paid ones for what is settled', {}, { isSettled: true }, { showPaid: true }],
  ['go to the month of its day', {}, { day: '2026-02-03' }, { startDate: '2026-02-01', endDate: '2026-02-28' }],
  ['keep all time', ANYTIME, { day: '2026-02-03' }, {}],
  ['keep their people', { selectedUsers: ['7', '8', '9'] }, {}, {}],
  ['give up people when one is missing', { selectedUsers: ['7'] }, {}, { selectedUsers: [] }],
  ['keep others left out', { selectedUsers: ['9'], notUser: true }, {}, {}],
  ['leave nobody out who was paid', { selectedUsers: ['8'], notUser: true }, {}, { selectedUsers: [], notUser: false }],
  ['leave not all out', { selectedUsers: ['0'], notUser: true }, {}, { selectedUsers: [], notUser: false }],
])('to show a payment, filters %s', (_, filters, made, changes) => {
  const before = { ...JANUARY, ...filters };
  expect(widenFilters(before, { ...PART, ...made })).toEqual({ ...before, ...changes });
});
