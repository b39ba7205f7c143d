/*
 * Draws the top of the sheet from the loaded account, client and invoice. Parties and number are
 * plain text here, while logo, dates and amount due come from parts that owners can edit. Missing
 * details leave no gap, because empty ones are dropped before they are drawn.
 */
import type { Client } from '#core/records/client.ts';
import { AmountDue } from '../edits/AmountDue.tsx';
import { InvoiceDates } from '../edits/InvoiceDates.tsx';
import { LogoBox } from '../edits/LogoBox.tsx';
import { useInvoice } from './invoiceContext.ts';

/** Who bills whom, when and how much. */
export function InvoiceHead() {
  const { content } = useInvoice();
  const { account, client, invoice } = content;
  return (
    <header className="invoice-head">
      <h1>INVOICE</h1>
      <div className="invoice-logo">
        <LogoBox />
      </div>
      <address className="invoice-from">
        <strong>{account.legal_name}</strong>
        <Lines of={[account.tax_id, account.fullname, place(account), account.phone]} />
      </address>
      <section className="invoice-to">
        <h2>BILL TO</h2>
        <address>
          <strong>{client.legal_name || client.name}</strong>
          <Lines of={[client.representative_name, client.address1, place({ ...client, address1: null })]} />
        </address>
      </section>
      <dl className="invoice-facts">
        <div>
          <dt>INVOICE #</dt>
          <dd>{invoice.invoice_id}</dd>
        </div>
        <InvoiceDates />
        <div className="is-due">
          <dt>AMOUNT DUE</dt>
          <dd>
            <AmountDue />
          </dd>
        </div>
      </dl>
    </header>
  );
}

/**
 * Drops null and empty entries first. The position will do as a key, since the spans hold no
 * state.
 */
function Lines({ of }: { readonly of: readonly (string | null)[] }) {
  return of.filter(Boolean).map((text, at) => <span key={at}>{text}</span>);
}

/**
 * Joins what is there with commas: a city "Austin" and a state "TX" without a zip give "Austin,
 * TX". The client's call blanks `address1`, which already has a line of its own; the account's
 * keeps it.
 */
const place = ({ address1, city, state, zip }: Pick<Client, 'address1' | 'city' | 'state' | 'zip'>) =>
  [address1, city, state, zip].filter(Boolean).join(', ');
