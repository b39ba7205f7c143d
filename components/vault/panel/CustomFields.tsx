/*
 * Draws the editable list of a login's custom fields and passes each edit up as a whole new list.
 * The parent owns the fields; the component itself remembers only which one was added last. Every
 * handler builds on the fields of the current render, and the lists and fields it was given are
 * never changed in place.
 */
import { Eye, EyeOff, Plus, X } from 'lucide-react';
import { type ChangeEvent, useRef, useState } from 'react';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { MaskedInput } from '#ui/forms/MaskedInput.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import type { CustomField } from '../entries/entries.ts';

/** Its id has a revealed value stay the revealed one as another field goes. */
export interface TypedField extends CustomField {
  readonly id: string;
}

interface CustomFieldsProps {
  readonly fields: readonly TypedField[];
  readonly onChange: (fields: TypedField[]) => void;
  /** The look of the form's fields. */
  readonly className: string;
}

/** What a login holds besides the usual, as it is typed. */
export function CustomFields({ fields, onChange, className }: CustomFieldsProps) {
  const addButton = useRef<HTMLButtonElement>(null);
  // The id of the newest field, whose name input is the one to be focused. It is undefined at
  // first, so fields that were there from the start do not draw the focus.
  const [added, setAdded] = useState<string>();

  const add = () => {
    // The id is made once, here, and stays with the field through all edits, because change copies
    // it along.
    const field = { id: makeUuid(), key: '', value: '', sensitive: false };
    setAdded(field.id);
    onChange([...fields, field]);
  };

  return (
    <div role="group" aria-label="Custom Fields" className="col-span-full grid gap-2">
      <div className="flex items-center justify-between">
        <span className="font-semibold">Custom Fields</span>
        <button ref={addButton} type="button" className="tlm-btn btn-ghost btn-sm" onClick={add}>
          <Plus className="tlm-i tlm-i-14" />
          Add Field
        </button>
      </div>
      {fields.map((field) => {
        const { id, key, value, sensitive } = field;
        // Finds the field by identity, not by name, since two fields may both have an empty name.
        // The others are passed on as they are, in the same order.
        const change = (changes: Partial<CustomField>) =>
          onChange(fields.map((other) => (other === field ? { ...field, ...changes } : other)));
        const remove = () => {
          // The pressed button disappears with its row, and the focus would be lost with it. It
          // moves to the add button first, which is there even when no field is left.
          addButton.current!.focus();
          onChange(fields.filter((other) => other !== field));
        };
        // Shared by the masked and the plain input, so switching between them changes how the
        // value is shown but not the value.
        const valueField = {
          'aria-label': 'Value',
          placeholder: 'Value',
          className,
          value,
          onChange: ({ target }: ChangeEvent<HTMLInputElement>) => change({ value: target.value }),
        };
        const Icon = sensitive ? EyeOff : Eye;
        // Rows are keyed by id, not by position. If the first of three goes, the other two keep
        // their own inputs and do not take over the state of the row before them.
        return (
          <div key={id} className="grid grid-cols-[1fr_1fr_auto_auto] gap-2 @max-md:grid-cols-[1fr_auto]">
            <TextInput
              isFocused={id === added}
              aria-label="Field name"
              placeholder="Field name"
              autoComplete="off"
              className={className}
              value={key}
              onChange={({ target }) => change({ key: target.value })}
            />
            {sensitive ? (
              <MaskedInput {...valueField} secret="Value" />
            ) : (
              <TextInput {...valueField} autoComplete="off" />
            )}
            <button
              type="button"
              className={`tlm-btn h-9 w-32 px-0 ${sensitive ? 'bg-primary-tint text-primary-ink' : 'btn-secondary'}`}
              onClick={() => change({ sensitive: !sensitive })}
            >
              <Icon className="tlm-i tlm-i-14" />
              {sensitive ? 'Sensitive' : 'Not sensitive'}
            </button>
            <HoverTooltip text="Remove field" className="@max-md:col-start-2 @max-md:row-start-1">
              <button
                type="button"
                className="tlm-btn btn-ghost btn-icon h-9"
                aria-label="Remove field"
                onClick={remove}
              >
                <X className="tlm-i" />
              </button>
            </HoverTooltip>
          </div>
        );
      })}
    </div>
  );
}
