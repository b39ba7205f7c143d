/*
 * Shows owners the accounts of their QuickBooks books, sums up the balances and stores which
 * account each kind of expense belongs to. Changing or syncing needs connected books, by
 * connectedBooks; reading mappings and balances goes through booksOf and gives empty results where
 * there are none. A sync records only the ids of the accounts that hold money, and the balances
 * route later picks those accounts out of the books and passes them to sumUp and groupByType.
 */
import { addAmounts, roundToCents } from '#core/lib/money.ts';
import type {
  AccountBalance,
  AccountBalanceGroup,
  AccountBalanceSummary,
  ExpenseMappings,
  QuickBooksAccount,
} from '#core/records/accounting.ts';
import { invalid, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change } from '../../rows.ts';
import type { QuickBooksBooks } from './bookRecords.ts';
import { booksOf, connectedBooks } from './connectedBooks.ts';

/** All others count what was earned and spent: they hold nothing. */
const WITH_BALANCE = ['Bank', 'Other Current Asset', 'Credit Card', 'Accounts Receivable', 'Accounts Payable'];
const holdsMoney = ({ account_type }: AccountBalance) => WITH_BALANCE.includes(account_type);

/** Transfers are in none. */
const MAPPED_KINDS = ['overhead', 'labor', 'resale', 'pass_through', 'owner_draw'] as const;

/** The company's accounts in QuickBooks, with what lies there, and which of them each kind of expense belongs to. */
export const accounts: Routes = {
  'GET quickbooks/accounts': {
    for: 'owners',
    answer(call) {
      const books = connectedBooks(call);
      return { accounts: books.accounts.map((row) => accountRecord(row, books)) };
    },
  },

  'GET quickbooks/expense-mappings': {
    for: 'owners',
    answer: (call) => ({ mappings: booksOf(call)?.mappings ?? {} }),
  },

  'PUT quickbooks/expense-mappings': {
    for: 'owners',
    needs: ['mappings'],
    answer(call) {
      const books = connectedBooks(call);
      const mappings = readMappings(call.sent.mappings as Readonly<Record<string, unknown>>, books);
      change(call.records.quickbooks, books, { mappings });
      return { mappings };
    },
  },

  // They stay readable while QuickBooks isn't connected.
  'GET quickbooks/account-balances': {
    for: 'owners',
    answer(call) {
      const { accounts: all = [], pulledAccounts = [], balances_synced_at = null } = booksOf(call) ?? {};
      // Only accounts from the last sync are shown. An id whose account has left the books since
      // simply drops out.
      const pulled = all.filter(({ id }) => pulledAccounts.includes(id));
      return { last_synced_at: balances_synced_at, summary: sumUp(pulled), groups: groupByType(pulled) };
    },
  },

  'POST quickbooks/account-balances/sync': {
    for: 'owners',
    answer(call) {
      const books = connectedBooks(call);
      const pulledAccounts = books.accounts.filter(holdsMoney).map(({ id }) => id);
      // Counted against the sync before, so this has to happen before the change below. With a and
      // b pulled earlier and a, b and c now, the total is 3, created 1 and updated 2.
      const created = pulledAccounts.filter((id) => !books.pulledAccounts.includes(id)).length;
      const synced_at = serverTime(call.clock.now());
      change(call.records.quickbooks, books, { pulledAccounts, balances_synced_at: synced_at });
      const total = pulledAccounts.length;
      return { counts: { total, created, updated: total - created }, synced_at };
    },
  },
};

function accountRecord(
  { id, name, parent_id, account_type }: AccountBalance,
  books: QuickBooksBooks,
): QuickBooksAccount {
  // Only the direct parent is put in front, as in "Travel:Flights". Without a parent in the books
  // the name stands alone.
  const parent = books.accounts.find((row) => row.id === parent_id);
  return { id, name, fully_qualified_name: parent ? `${parent.name}:${name}` : name, type: account_type };
}

/** An account that was closed meanwhile may stay where it was chosen, but be chosen nowhere else. */
function readMappings(
  sent: Readonly<Record<string, unknown>>,
  { accounts: all, mappings: before }: QuickBooksBooks,
): ExpenseMappings {
  // The result holds just the kinds that were sent, and a single unknown kind or account refuses
  // the whole request before anything is stored.
  const chosen = Object.entries(sent).map(([sentKind, account]) => {
    const kind = MAPPED_KINDS.find((known) => known === sentKind);
    if (!kind) throw invalid({ mappings: [`Expenses of the kind "${sentKind}" have no account.`] });
    // Only the id is taken from the page; the name stored comes from the books. A null account has
    // no id and is refused as unknown.
    const { id } = (account ?? {}) as Partial<QuickBooksAccount>;
    // The books come first, so an account renamed meanwhile gets its present name. The former
    // choice counts only for its own kind, which lets a closed account stay there.
    const known = [...all, ...(before[kind] ? [before[kind]] : [])].find((row) => row.id === id);
    if (!known) throw invalid({ mappings: [`QuickBooks has no such account for "${kind}".`] });
    return [kind, { id: known.id, name: known.name }];
  });
  return Object.fromEntries(chosen) as ExpenseMappings;
}

const sumOf = (rows: readonly AccountBalance[], ...types: readonly string[]) =>
  addAmounts(rows.filter((row) => types.includes(row.account_type)).map((row) => row.display_balance));

/** Of accounts that were pulled. */
export function sumUp(rows: readonly AccountBalance[]): AccountBalanceSummary {
  // Debt is added up as a figure of its own and subtracted below: 500.10 in cash and 120.05 on
  // cards leave 380.05 as net_liquid. What is receivable or payable doesn't enter it.
  const cash_on_hand = sumOf(rows, 'Bank', 'Other Current Asset');
  const credit_card_debt = sumOf(rows, 'Credit Card');
  return {
    cash_on_hand,
    credit_card_debt,
    accounts_receivable: sumOf(rows, 'Accounts Receivable'),
    accounts_payable: sumOf(rows, 'Accounts Payable'),
    net_liquid: roundToCents(cash_on_hand - credit_card_debt),
  };
}

/** In the order of the books. */
function groupByType(rows: readonly AccountBalance[]): AccountBalanceGroup[] {
  // A Set keeps the order in which types first appear, so the groups follow the rows, and a type
  // without any rows gets no group.
  return [...new Set(rows.map((row) => row.account_type))].map((account_type) => ({
    account_type,
    subtotal: sumOf(rows, account_type),
    accounts: rows.filter((row) => row.account_type === account_type),
  }));
}
