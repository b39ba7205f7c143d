/*
 * Answers whether a company is connected, starts a connection and ends one. Connecting stores a
 * sign-in under a new token and returns the address of its page; the books count as connected when
 * that page is posted. Disconnecting clears a single field and keeps the row.
 */
import type { QuickBooksStatus } from '#core/records/accounting.ts';
import type { Routes } from '../../call.ts';
import { newToken } from '../../passwords.ts';
import { change } from '../../rows.ts';
import { accounts } from './accounts.ts';
import { booksOf } from './connectedBooks.ts';
import { pushExpense } from './pushExpense.ts';
import { signInPage } from './signInPage.ts';

/** The company's connection to QuickBooks, which is played here, and its accounts there. */
export const booksConnection: Routes = {
  'GET quickbooks/status': {
    for: 'owners',
    answer(call): QuickBooksStatus {
      const { connected_at = null, realm_id = null } = booksOf(call) ?? {};
      // A disconnected company still has its realm_id in the records, but it is reported as null.
      return { connected: connected_at !== null, realm_id: connected_at && realm_id, connected_at };
    },
  },

  'POST quickbooks/connect': {
    for: 'owners',
    answer({ records, me, request }) {
      const token = newToken();
      const asked_from = request.header('origin') ?? null;
      records.quickbooksSignIns.push({ token, company_id: me.company_id, asked_from });
      return { auth_url: new URL(`/quickbooks/${token}`, request.url).href };
    },
  },

  // What was imported stays, and so do the accounts that were chosen.
  'POST quickbooks/disconnect': {
    for: 'owners',
    answer(call) {
      const books = booksOf(call);
      // A company that never had books gets the same empty answer.
      if (books) change(call.records.quickbooks, books, { connected_at: null });
      return {};
    },
  },

  ...signInPage,
  ...accounts,
  ...pushExpense,
};
