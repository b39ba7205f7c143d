/*
 * Shows the label and address fields of one row, with a remove button and a note below. It keeps
 * no text of its own: each keystroke goes up through onType as a partial row, and the new value
 * comes back in row. The note decides whether a field is marked, and what is filled in decides
 * which.
 */
import { X } from 'lucide-react';
import { useId } from 'react';
import { FieldError } from '#ui/forms/FieldError.tsx';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import type { PayoutRow } from './payoutRows.ts';

interface PayoutAddressRowProps {
  readonly row: PayoutRow;
  /** What has to be known of it before it is saved. */
  readonly note: string | undefined;
  readonly isFocused: boolean;
  readonly onType: (typed: Partial<PayoutRow>) => void;
  readonly onRemove: () => void;
}

/** One address of a worker, with its label. */
export function PayoutAddressRow({ row, note, isFocused, onType, onRemove }: PayoutAddressRowProps) {
  const noteId = useId();
  const hasNote = note !== undefined;
  // A note marks the field that is missing: with "Base" and no address, only the address is
  // invalid. If both are filled, as with a label used twice, both are marked. Spaces alone count
  // as empty.
  const [hasLabel, hasAddress] = [row.label.trim() !== '', row.address.trim() !== ''];
  // Shared by both fields, so either one is described by the same note, and by nothing while there
  // is none.
  const field = { 'aria-describedby': hasNote ? noteId : undefined, autoComplete: 'off', size: 'sm' } as const;
  return (
    <div className="grid grid-cols-[84px_minmax(0,1fr)_auto] gap-x-2 md:grid-cols-[160px_minmax(0,1fr)_auto]">
      <TextInput
        {...field}
        aria-invalid={hasNote && (hasAddress || !hasLabel)}
        aria-label="Label"
        placeholder="Label, e.g. Base"
        isFocused={isFocused}
        value={row.label}
        onChange={({ target }) => onType({ label: target.value })}
      />
      <TextInput
        {...field}
        aria-invalid={hasNote && (hasLabel || !hasAddress)}
        aria-label="Payout address"
        placeholder="Payout address"
        className="font-mono text-12"
        spellCheck={false}
        autoCapitalize="none"
        value={row.address}
        onChange={({ target }) => onType({ address: target.value })}
      />
      <IconButton ref={passFocusOn} Icon={X} label="Remove this address" size="md" onClick={onRemove} />
      <div className="col-span-full">
        <FieldError id={noteId} text={note} />
      </div>
    </div>
  );
}
