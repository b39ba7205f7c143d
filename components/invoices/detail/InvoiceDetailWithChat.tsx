import type { Invoice, InvoiceNumber } from '#core/records/invoice.ts';
import { InvoiceDocument } from '../document/InvoiceDocument.tsx';
import { useInvoiceDocument } from '../document/useInvoiceDocument.ts';

interface InvoiceDetailProps {
  readonly number: InvoiceNumber;
  readonly onUpdateItem?: (invoice: Invoice) => void;
  readonly onDeleteItem?: (id: Invoice['id']) => void;
}

/** An invoice beside its chat. */
export function InvoiceDetailWithChat(props: InvoiceDetailProps) {
  return <OpenDetail key={props.number} {...props} />;
}

function OpenDetail({ number, ...listeners }: InvoiceDetailProps) {
  return <InvoiceDocument document={useInvoiceDocument({ number }, listeners)} />;
}
