import { expect, test } from 'vitest';
import { type SyncPhases, tellSync } from './tellSync.ts';

test.each<[phases: SyncPhases, text: string]>([
  [
    { customers: { created: 2, linked: 1 }, invoices: { created: 0 }, payments: { skipped_no_invoice: 4 } },
    'Sync complete — 3 new records from QuickBooks.',
  ],
  [
    { invoices: { linked: 1, skipped_same_number: 2 } },
    'Sync complete — nothing new since last sync. Left out: 2 invoices whose number is taken here.',
  ],
  [{ expenses: { created: 1 } }, 'Sync complete — 1 new record from QuickBooks.'],
  [{ payments: { skipped_no_invoice: 4 } }, 'Sync complete — nothing new since last sync.'],
  [{ customers: {}, expenses: { error: 'No answer' } }, 'Sync incomplete: expenses failed.'],
  [
    { customers: { created: 2 }, invoices: { error: 'No' }, payments: { error: 'No' } },
    'Sync incomplete: invoices and payments failed. 2 new records from QuickBooks.',
  ],
])('%j: %s', (phases, text) => {
  expect(tellSync(phases)).toEqual({ text, isComplete: text.startsWith('Sync complete') });
});
