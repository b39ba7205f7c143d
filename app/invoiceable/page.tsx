/** Tracked time and contracts that wait for an invoice. */
export default function InvoiceablePage() {
  return <h1>Invoiceable Report</h1>;
}
