/*
 * Shows the one-time items of the store in a dialog with two tabs, one to list, correct and delete
 * them and one to add another. The rows are read from the store, so what the forms and the
 * deletion change there shows up without being passed back. The page's filter and callbacks travel
 * through the dialog to both uses of the form.
 */
import { useContext } from 'react';
import { useClient } from '#components/clients/useClient.ts';
import { deleteItem } from '#components/invoices/items/deleteItem.ts';
import { SINGLE } from '#components/invoices/items/itemKinds.ts';
import { Money } from '#components/presentation/Money.tsx';
import { useProjectName } from '#components/projects/useProjectName.ts';
import type { InvoiceableItem } from '#core/records/invoice.ts';
import { StoreContext, useAppContext } from '#core/store/useAppContext.ts';
import { ListDialog, ListFoot } from '#ui/dialogs/ListDialog.tsx';
import { hasFormDraft } from '#ui/forms/useFormDraft.ts';
import type { Column } from '#ui/lists/column.ts';
import { EditableTable } from '#ui/lists/EditableTable.tsx';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { EDITED_ITEM, InvoiceableItemForm, NEW_ITEM } from './InvoiceableItemForm.tsx';
import type { ItemsModalProps } from './itemsModal.ts';
import { useLoadedItems } from './useLoadedItems.ts';

/** Amounts that are billed once and are no time: entries of the page's list. */
export function InvoiceableItemsModal({ isOpen, ...props }: ItemsModalProps) {
  // The dialog is a component of its own, so its hooks, the loading of items among them, run only
  // while FadeOut has it mounted.
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <ItemsDialog {...props} />
    </FadeOut>
  );
}

const COLUMNS: readonly Column<InvoiceableItem>[] = [
  {
    head: 'Description',
    width: 220,
    grows: true,
    onPhone: 'title',
    // The description stands first and the place below it in small print. PlaceName takes the
    // item's fields as its props.
    cell: (item) => (
      <>
        {item.description}
        <PlaceName {...item} />
      </>
    ),
  },
  {
    head: 'Rate',
    width: 104,
    kind: 'number',
    onPhone: 'key',
    cell: ({ invoice_amount }) => <Money amount={invoice_amount} kind="clientRate" className="font-semibold" />,
  },
  {
    head: 'Cost',
    width: 104,
    kind: 'number',
    onPhone: 'fact',
    // A missing cost is shown as 0, and both a missing and a zero cost are set in the paler ink.
    cell: ({ paid_amount }) => (
      <Money amount={paid_amount ?? 0} kind="workerRate" className={paid_amount ? '' : 'text-ink-3'} />
    ),
  },
  { head: 'Date', width: 104, onPhone: 'fact', cell: ({ date }) => date },
];

/** The project that it is for, else the client. */
function PlaceName({ project_id, client_id }: InvoiceableItem) {
  // Both hooks run on each render, even if the project's name is found, because hooks may not be
  // called conditionally. The choice is made afterwards.
  const project = useProjectName(project_id);
  const client = useClient(client_id);
  return <small className="block text-11 font-normal text-ink-3">{project ?? client?.name}</small>;
}

/**
 * Uses || so that an empty description falls back as well: item 12 without words is named "item
 * 12".
 */
const nameOf = ({ description, id }: InvoiceableItem) => description || `item ${id}`;

function ItemsDialog({ onClose, ...list }: Omit<ItemsModalProps, 'isOpen'>) {
  // The assertion means that the dialog must be rendered below a provider of StoreContext.
  const store = useContext(StoreContext)!;
  const { invoiceItems } = useAppContext().state;
  useLoadedItems(SINGLE); // some may be on invoices by now, and entries of recurring items have come
  // Starts on the add tab if a draft of a new item is kept, so that the typed words are in view.
  // In the list, a form closes only itself through the table's close; the form of the add tab
  // closes the whole dialog.
  return (
    <ListDialog
      title="Invoiceable Items"
      className="w-[800px]"
      onClose={onClose}
      start={hasFormDraft(NEW_ITEM) ? 'Add Item' : 'List'}
      tabs={[
        {
          title: 'List',
          content: (
            <>
              <EditableTable
                label="Invoiceable Items"
                columns={COLUMNS}
                rows={invoiceItems}
                empty="No list exist"
                nameOf={nameOf}
                formName={EDITED_ITEM}
                form={(item, close) => <InvoiceableItemForm {...list} item={item} onClose={close} />}
                onDelete={(item) => void deleteItem(SINGLE, item, store, list.onAdded)}
              />
              <ListFoot />
            </>
          ),
        },
        { title: 'Add Item', content: <InvoiceableItemForm {...list} onClose={onClose} /> },
      ]}
    />
  );
}
