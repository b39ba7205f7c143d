import { useInvoice } from '../../document/invoiceContext.ts';
import { NewRowLine } from './NewRowLine.tsx';

/** Rows that stand in the open document alone. */
export function NewRowLines() {
  const { newRows } = useInvoice();
  return newRows.map((row, at) => <NewRowLine key={row.id} row={row} name={`New row ${at + 1}`} />);
}
