/*
 * Draws one field of the payment that is being corrected, in the cell of its column. The values
 * come from the form in PaymentEditorContext and each change goes back there as a patch of one
 * field, so the cells keep no values of their own. The inputs stand outside the form element that
 * EditorActions draws and are tied to it by its id. The paid person is chosen in a picker instead,
 * whose only own state is whether it is open.
 */
import { ChevronDown } from 'lucide-react';
import { type ReactNode, useContext, useState } from 'react';
import { MethodInput } from '#components/invoices/MethodInput.tsx';
import { MemberPicker } from '#components/people/MemberPicker.tsx';
import { useColleague } from '#components/people/useColleague.ts';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { NumberInput } from '#components/presentation/NumberInput.tsx';
import { PAYMENT_STATUSES } from '#core/lib/payments.ts';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import type { PaymentEdit } from './editedPayment.ts';
import { PaymentEditorContext } from './paymentEditorContext.ts';
import { FIRST_FIELD } from './usePaymentEditor.ts';

interface EditedCellProps {
  readonly name: keyof PaymentEdit;
  readonly label: string;
}

/** The form that Enter in one of the fields sends. It stands among the row's actions. */
export const EDITOR_FORM = 'payment-editor';

/** A cell of the payment that is being corrected. */
export function EditedCell({ name, label }: EditedCellProps) {
  // Has to be drawn within a PaymentEditorContext, since the value is taken without a check; only
  // its form may be missing.
  const { form, change } = useContext(PaymentEditorContext)!;
  if (!form) return null;

  // The `form` attribute makes Enter in an input submit the form with that id, although the input
  // isn't inside it.
  const shared = { form: EDITOR_FORM, name, size: 'sm' } as const;
  // String would write a null as the word "null", so an empty field has to be an empty text in the
  // form.
  const text = { ...shared, value: String(form[name]), placeholder: label };
  if (name === 'company_user_id') {
    // The picker's trigger is no text field, so it does without FormField and the shared props and
    // brings its own label for narrow screens.
    return (
      <div data-field={name}>
        <span className="input-label max-md:text-12 md:hidden">{label}</span>
        <PaidPerson id={form.company_user_id} onChange={(id) => change({ company_user_id: id })} />
      </div>
    );
  }
  // FormField calls this with the props that connect the input to its label and errors. They are
  // spread first, so the props set here win where both have the same one.
  const field = (control: object): ReactNode => {
    // A new key of PaymentEdit needs a case here, or its cell has a label but no input.
    switch (name) {
      case 'type':
        return <MethodInput {...control} {...shared} value={form.type} onChange={(type) => change({ type })} />;
      case 'status':
        // The options are the keys of PAYMENT_STATUSES, which is what the cast of the chosen value
        // relies on.
        return (
          <SelectInput
            {...control}
            {...shared}
            value={form.status}
            onChange={({ target }) => change({ status: target.value as TimesheetPayment['status'] })}
          >
            {Object.entries(PAYMENT_STATUSES).map(([status, words]) => (
              <option key={status} value={status}>
                {words}
              </option>
            ))}
          </SelectInput>
        );
      case 'check_no':
        return <TextInput {...control} {...text} onChange={({ target }) => change({ check_no: target.value })} />;
      case 'payed_at':
        // A date input takes and gives days as "2026-01-05", and an empty text once it is cleared.
        return (
          <TextInput {...control} {...text} type="date" onChange={({ target }) => change({ payed_at: target.value })} />
        );
      case 'amount':
      case 'left_amount':
      case 'fee':
        // The three amounts share one input, and the computed key sends the change to the right
        // one: in the fee's cell it is { fee: typed }.
        return (
          <NumberInput
            {...control}
            {...text}
            kind="workerRate"
            className="text-right"
            onChange={(typed) => change({ [name]: typed })}
          />
        );
    }
  };
  // Just one field may carry FIRST_FIELD, because an id has to be unique in the document.
  return (
    <FormField
      name={name}
      id={name === 'type' ? FIRST_FIELD : undefined}
      label={label}
      value={form[name]}
      className="text-left md:-my-1 max-md:[&>.input-label]:text-12 md:[&>.input-label]:sr-only"
    >
      {field}
    </FormField>
  );
}

interface PaidPersonProps {
  readonly id: TimesheetPayment['company_user_id'];
  readonly onChange: (id: TimesheetPayment['company_user_id']) => void;
}

function PaidPerson({ id, onChange }: PaidPersonProps) {
  const members = useSelect('company_users', (people) => people);
  const person = useColleague(id);
  const [isOpen, setIsOpen] = useState(false);
  return (
    <MemberPicker
      visible={isOpen}
      setVisible={setIsOpen}
      users={members}
      isGroup={false}
      checked={id}
      multiSelect={false}
      onSelectItem={(member) => {
        // One pick is the whole answer here, so the picker closes with it.
        setIsOpen(false);
        onChange(member.id);
      }}
      renderTrigger={() => (
        <span className="flex items-center gap-1">
          <span className="sr-only">User:</span>
          <UserAvatar user={person} size="sm" />
          <ChevronDown className="tlm-i tlm-i-14 text-ink-3" />
        </span>
      )}
    />
  );
}
