/*
 * Clicks two cards before the page renders again, and reads the statuses back from the address.
 */
import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { address, renderInApp } from '#testing/renderInApp.tsx';
import { StatusCards } from './StatusCards.tsx';
import { useInvoiceList } from './useInvoiceList.ts';

test('of two quick clicks on cards, the second keeps what the first has changed', () => {
  // No request is ever answered, so the clicks alone change the page.
  vi.stubGlobal('fetch', () => new Promise(() => {}));
  const Cards = () => <StatusCards {...useInvoiceList()} />;
  renderInApp(<Cards />, { path: '/invoices?status=open,sent' });
  // Sent leaves "open", to which Paid is added. Working from the rendered filters, the second
  // click would give "open,sent,paid".
  act(() => ['Sent', 'Paid'].forEach((name) => screen.getByRole('button', { name: new RegExp(name) }).click()));
  expect(new URLSearchParams(address().split('?')[1]).get('status')).toBe('open,paid');
});
