/*
 * Answers a push of one imported expense by recording, in the company's books, which account and
 * customer it now has. The route first refuses what can't be pushed, then resolves the account
 * from the kind's mapping and the customer from the client's link, and stores both under the
 * QuickBooks id. The expense row itself stays as it was.
 */
import { clientOfExpense } from '#core/lib/clientOfExpense.ts';
import { type Call, Refusal, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { companyExpense } from '../money/expenseRecord.ts';
import { connectedBooks } from './connectedBooks.ts';

const missing = (what: string) => new Refusal(422, what);

/** Writes what an imported charge is, and for whom, back onto it: its kind's account, and its client's customer. */
export const pushExpense: Routes = {
  'POST expenses/<id>/push-to-quickbooks': {
    for: 'owners',
    answer(call) {
      const { records, path } = call;
      const expense = companyExpense(path.id, call);
      const { kind, quickbooks_expense_id: qb_id } = expense;
      if (!qb_id) throw missing('This expense did not come from QuickBooks.');
      if (!kind) throw missing('Set a kind before pushing to QB.');
      if (kind === 'transfer') throw missing('Transfers have no account in QuickBooks.');
      const books = connectedBooks(call);
      const account = books.mappings[kind];
      if (!account) {
        throw missing(
          `No QuickBooks account is chosen for "${kind.replace('_', ' ')}" yet. Choose one in Settings → QuickBooks.`,
        );
      }
      // A null customer_id has two causes: the expense has no client, or its client isn't linked.
      // The push goes through in both cases, and only the second adds a sentence to the answer.
      const client_id = clientOfExpense(expense, records.projects);
      const customer_id = books.customerLinks.find((link) => link.client_id === client_id)?.qb_id ?? null;
      // Dropping the former entry keeps one per QuickBooks id, so a repeated push replaces: with A
      // and B pushed, pushing A again leaves B, then the new A.
      const pushed = books.pushed.filter((row) => row.qb_id !== qb_id);
      change(records.quickbooks, books, { pushed: [...pushed, { qb_id, account_id: account.id, customer_id }] });
      const isWithoutCustomer = client_id !== null && customer_id === null;
      return {
        message: `Pushed to QB as "${account.name}".${isWithoutCustomer ? ` ${noCustomer(client_id, call)}` : ''}`,
      };
    },
  },
};

function noCustomer(clientId: string, { records }: Call): string {
  const name = records.clients.find(({ id }) => id === clientId)?.name ?? 'Its client';
  return `${name} has no customer there yet, so none was set.`;
}
