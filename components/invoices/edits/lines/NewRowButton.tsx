/*
 * Appends an empty row to the open document's state; nothing is sent to the server here.
 */
import { Plus } from 'lucide-react';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { useInvoice } from '../../document/invoiceContext.ts';

/** Adds a row that stands in the open document alone. */
export function NewRowButton() {
  const { setNewRows } = useInvoice();
  // Builds on the newest rows, so two quick clicks add two rows.
  const add = () =>
    setNewRows((rows) => [...rows, { id: makeUuid(), date: '', description: '', client_rate: 0, time: 0 }]);
  return (
    <button type="button" className="no-print tlm-btn btn-secondary" data-new-row onClick={add}>
      <Plus className="tlm-i" />
      New Row
    </button>
  );
}
