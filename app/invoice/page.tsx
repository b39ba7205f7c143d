import { useParams } from 'react-router';
import { InvoiceDetailWithChat } from '#components/invoices/detail/InvoiceDetailWithChat.tsx';
import type { InvoiceNumber } from '#core/records/invoice.ts';

/** An invoice in a window of its own. */
export default function InvoiceWindowPage() {
  const { number } = useParams();
  return <InvoiceDetailWithChat number={number as InvoiceNumber} />;
}
