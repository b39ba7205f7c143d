import { beforeEach, expect, test } from 'vitest';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { useRememberedPlace } from './useRememberedPlace.ts';

beforeEach(() => localStorage.clear());

test.each<[address: string, isTheirs: boolean, remembered: object]>([
  [
    '/projects?id=12&tab=tasks',
    true,
    { lastURL: '/projects?id=12&tab=tasks', lastProjectURL: '/projects?id=12&tab=tasks', lastProjectID: '12' },
  ],
  [
    '/invoices?tab=2026&task_id=5&chat=open',
    true,
    { lastURL: '/invoices?tab=2026&task_id=5&chat=open', lastInvoiceURL: '/invoices?tab=2026' },
  ],
  ['/projects', true, { lastURL: '/projects?', lastProjectURL: '/projects?' }],
  ['/invoices?tab=2026', true, { lastURL: '/invoices?tab=2026', lastInvoiceURL: '/invoices?tab=2026' }],
  ['/projects/7', true, { lastURL: '/projects/7?' }],
  ['/403', true, {}],
  ['/invoices', false, {}],
])('%s (theirs: %s)', (address, isTheirs, remembered) => {
  renderHookInApp(() => useRememberedPlace(isTheirs), { path: address });
  expect({ ...localStorage }).toEqual(remembered);
});
