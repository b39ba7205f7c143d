/** An invoice for whoever has its link. */
export default function SharedInvoicePage() {
  return <h1>INVOICE</h1>;
}
