import { expect, test } from 'vitest';
import { splitAmounts } from './splitAmounts.ts';

test.each([
  ['Kestrel owes $8,665.00 on 3 invoices.', 'Kestrel owes • on 3 invoices.'],
  ['21.5 of 30 hours are done, nothing of $4,200 is billed', '21.5 of 30 hours are done, nothing of • is billed'],
  ['$120/hr since May 2025', '•/hr since May 2025'],
  ['A loss of -$50, then $-3.00, then −$1.2k.', 'A loss of •, then •, then •.'],
  ['Between $1,000–2,000 or US$ 3 million', 'Between • or •'],
  ['1.234,50 €, 400 dollars and 75 USD', '•, • and •'],
  ['Earned: 11,002.50; paid 480.00', 'Earned: •; paid •'],
  ['12.50% more, 1,200 hours, due 2026-11-04, invoice 1013', '12.50% more, 1,200 hours, due 2026-11-04, invoice 1013'],
])('%s', (sentence, masked) => {
  const pieces = splitAmounts(sentence);
  expect(pieces.map((piece, at) => (at % 2 ? '•' : piece)).join('')).toBe(masked);
  expect(pieces.join('')).toBe(sentence);
});
