import { expect, test } from 'vitest';
import { list } from './record.ts';
import { timesheetPayment } from './timesheetPayment.ts';

test('a payment without a status is listed as unpaid', () => {
  const sent = ['PAID', 'UNPAID', null, ''].map((status, id) => ({ id, status }));
  const read = list(timesheetPayment).read(sent, () => {}, '')!;
  expect(read.map(({ status }) => status)).toEqual(['PAID', 'UNPAID', 'UNPAID', 'UNPAID']);
});
