/*
 * Draws one part of an expense as a row of inputs, and the heads that go above such rows. It keeps
 * no copy of what is typed: values come from row, and an edit goes out through onChange, so the
 * holder of the rows has to store it and render again. Wide windows line the fields up in columns
 * under HEADS, narrow ones stack them in three lines.
 */
import { X } from 'lucide-react';
import { NumberInput } from '#components/presentation/NumberInput.tsx';
import { formatClientProjectTitle } from '#core/lib/names.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { passingFocus } from '#ui/overlay/passingFocus.ts';
import type { SplitRow } from './splitRow.ts';

interface SplitRowFieldsProps {
  readonly row: SplitRow;
  /** Its place among the others. */
  readonly at: number;
  /** The notes that it has without any of its own. */
  readonly inherited: string;
  /**
   * Gets just the field that changed, such as { notes: 'Taxi' }, to be merged into the row and not
   * to replace it.
   */
  readonly onChange: (changes: Partial<SplitRow>) => void;
  /** None where too few would be left. */
  readonly onRemove: (() => void) | undefined;
}

/**
 * Shared by HEADS and the fieldset, so the order of the children has to match in both. The last
 * 32px are for the remove button.
 */
const GRID = 'gap-2 md:grid md:grid-cols-[100px_120px_216px_minmax(0,1fr)_32px]';
const CHARGE = 'What to charge the client. Leave 0 to pass through cost 1:1; set higher for markup.';

/** Over the fields, whose own labels only narrow windows show. */
export const HEADS = (
  <div aria-hidden="true" className={`hidden pb-2 text-12 text-ink-2 ${GRID}`}>
    <span className="pr-3.5 text-right">Cost ($)</span>
    <span className="pr-3.5 text-right">Charge ($)</span>
    <span>Project</span>
    <span>Notes</span>
  </div>
);

/** What is typed of one part of an expense. */
export function SplitRowFields({ row, at, inherited, onChange, onRemove }: SplitRowFieldsProps) {
  // Unfiltered, because the options depend on the row: open projects, and the chosen one even when
  // it is no longer open. Otherwise the select would have no option for its value.
  const projects = useSelect('projects', (all) => all);
  // The index keeps field names apart among the rows, as in "expense 0" and "expense 1".
  const amount = (name: 'expense' | 'invoice_amount', label: string, placeholder: string) => (
    <FormField name={`${name} ${at}`} label={label} value={row[name]} className={LABELLED}>
      {(control) => (
        <NumberInput
          {...control}
          size="sm"
          className="px-3! text-right"
          isFocused={at === 0 && name === 'expense'}
          placeholder={placeholder}
          value={row[name]}
          onChange={(typed) => onChange({ [name]: typed })}
        />
      )}
    </FormField>
  );
  // On narrow windows order-1 puts project and notes after the remove button, which so stays
  // beside the two amounts.
  return (
    <fieldset
      aria-label={`Part ${at + 1}`}
      className={`grid grid-cols-[1fr_1fr_32px] items-start border-line pb-3 max-md:mb-3 max-md:border-b ${GRID}`}
    >
      {amount('expense', 'Cost ($)', '0.00')}
      <HoverTooltip text={CHARGE}>{amount('invoice_amount', 'Charge ($)', '(pass-through)')}</HoverTooltip>
      <SelectInput
        size="sm"
        className="max-md:order-1 max-md:col-span-2"
        aria-label="Project"
        value={row.project_id}
        onChange={({ target }) => onChange({ project_id: target.value })}
      >
        <option value="">No project</option>
        {projects
          .filter(({ id, status }) => status === 'open' || id === row.project_id)
          .map(({ id, name, client_name }) => (
            <option key={id} value={id}>
              {formatClientProjectTitle(client_name, name)}
            </option>
          ))}
      </SelectInput>
      <TextInput
        size="sm"
        className="max-md:order-1 max-md:col-span-2"
        aria-label="Notes"
        placeholder={inherited}
        value={row.notes}
        onChange={({ target }) => onChange({ notes: target.value })}
      />
      {onRemove && (
        <IconButton
          Icon={X}
          label="Remove"
          subject={`part ${at + 1}`}
          tip="Remove"
          size="md"
          onClick={passingFocus(onRemove)}
        />
      )}
    </fieldset>
  );
}

/**
 * Wide windows still give these labels to screen readers, which HEADS is hidden from.
 */
const LABELLED = 'md:[&_.input-label]:sr-only max-md:[&_.input-label]:mb-1 max-md:[&_.input-label]:text-12';
