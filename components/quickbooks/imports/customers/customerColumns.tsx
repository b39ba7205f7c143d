/*
 * Builds the columns in which a customer is edited before import. The cells hold no state: they
 * show what the reviewed row says and report each change through `decide`, with the row's id and
 * only the field that changed. The fate chosen in the last column governs the others, whose fields
 * can be typed in only while a new client is to be created.
 */
import { useId } from 'react';
import { FieldError } from '#ui/forms/FieldError.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import type { Column } from '#ui/lists/column.ts';
import { canLink, type CustomerFate, type Decision, type ReviewedCustomer } from './reviewCustomers.ts';

type Decide = (id: ReviewedCustomer['id'], decision: Decision) => void;

export const customerColumns = (decide: Decide): readonly Column<ReviewedCustomer>[] => [
  {
    head: 'Customer name',
    width: 240,
    grows: true,
    onPhone: 'whole',
    cell: (row) => <NameField row={row} onDecide={decide} />,
  },
  {
    head: 'Email',
    width: 248,
    onPhone: 'whole',
    cell: (row) => <Field row={row} name="email" label="Email" onDecide={decide} />,
  },
  {
    head: 'Phone',
    width: 152,
    onPhone: 'half',
    cell: (row) => <Field row={row} name="phone" label="Phone" onDecide={decide} />,
  },
  {
    head: 'Action',
    width: 180,
    onPhone: 'half',
    // The value has an option in each case: for a customer that cannot be linked, `reviewCustomer`
    // turns a chosen `link` into `create`. The label uses the name as sent, so it stays the same
    // while somebody types another.
    cell: (row) => (
      <SelectInput
        size="sm"
        className="pl-2.5!"
        aria-label={`Action for ${row.sent.name}`}
        value={row.fate}
        onChange={({ target }) => decide(row.id, { fate: target.value as CustomerFate })}
      >
        <option value="create">Create new client</option>
        {canLink(row.sent) && <option value="link">Link to existing</option>}
        <option value="skip">Skip</option>
      </SelectInput>
    ),
  },
];

interface FieldProps {
  readonly row: ReviewedCustomer;
  readonly name: 'name' | 'email' | 'phone';
  readonly label: string;
  readonly onDecide: Decide;
  /**
   * Given only while there is an error; its presence is what marks the field as invalid.
   */
  readonly errorId?: string | undefined;
}

/** What goes to nobody looks like text. */
const UNUSED = 'disabled:bg-fill disabled:text-ink-2 disabled:opacity-100 disabled:outline-transparent';

/**
 * Typed text stays in the row when the fate changes, so it is shown, though disabled, for a linked
 * or skipped customer too.
 */
function Field({ row, name, label, onDecide, errorId }: FieldProps) {
  return (
    <TextInput
      size="sm"
      className={`px-2.5! ${UNUSED}`}
      aria-label={`${label} of ${row.sent.name || 'the new client'}`}
      aria-invalid={errorId !== undefined}
      aria-describedby={errorId}
      placeholder={row.fate === 'create' ? label : undefined}
      value={row[name]}
      disabled={row.fate !== 'create'}
      onChange={({ target }) => onDecide(row.id, { [name]: target.value })}
    />
  );
}

/**
 * The note about the same name depends on what QuickBooks sent, so it remains after the fate or
 * the name is changed.
 */
function NameField({ row, onDecide }: Pick<FieldProps, 'row' | 'onDecide'>) {
  const errorId = useId();
  return (
    <div>
      {/* Within another element: a table takes a field right in its cell for that of a row with a form. */}
      <div data-field="name">
        <Field row={row} name="name" label="Name" onDecide={onDecide} errorId={row.nameError && errorId} />
        <FieldError id={errorId} text={row.nameError} />
      </div>
      {row.sent.name_collision && <small className="mt-1 text-warning-ink!">Same name as an existing client</small>}
    </div>
  );
}
