import { useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import { typedText } from '#core/session/typedText.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { TextConflict } from '#ui/conflict/TextConflict.tsx';
import { useTypedConflict } from '#ui/conflict/useTypedConflict.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { placeOfText, saveInvoiceText, type TextField } from './invoiceTexts.ts';

interface InvoiceTextProps {
  readonly number: InvoiceNumber;
  readonly field: TextField;
  readonly label: string;
  readonly placeholder: string;
  /** What the record says. */
  readonly stored: string | null;
  /** Gets what the server says once something was saved. */
  readonly onStored: (text: string) => void;
  readonly failureText: string;
  readonly isDisabled?: boolean;
  readonly className?: string;
  /** Of what is shown when a colleague has changed the text, too. */
  readonly conflictClassName?: string;
}

/** A text beside an invoice, saved on leaving it. What the server refuses stays in the field. */
export function InvoiceText({
  number,
  field,
  label,
  placeholder,
  stored,
  onStored,
  failureText,
  isDisabled = false,
  className = '',
  conflictClassName = 'my-2 text-left',
}: InvoiceTextProps) {
  const place = placeOfText(number, field);
  const typed = useSyncExternalStore(unsentTexts.subscribe, () => typedText.read(place)?.text);
  const [isRefused, setIsRefused] = useState(false);
  const isEditing = useRef(false);

  const save = useSteadyCallback(async () => {
    isEditing.current = false;
    if (!typedText.read(place)) return;
    const answer = await saveInvoiceText(number, field);
    setIsRefused(!answer.success);
    if (answer.success) onStored(answer.text);
    else toastFailure(answer, failureText);
  });
  const conflict = useTypedConflict(place, stored ?? '', { isOneLine: field === 'accounting_email', save });
  const leave = useEffectEvent(() => isEditing.current && void save());
  useEffect(() => () => void leave(), []); // a key may lead to another page

  return (
    <>
      <textarea
        className={`tlm-quiet-input tlm-scrollbar field-sizing-content ${className}`}
        rows={1}
        aria-label={label}
        aria-invalid={isRefused}
        placeholder={placeholder}
        disabled={isDisabled}
        value={typed ?? stored ?? ''}
        onChange={({ target }) => {
          isEditing.current = true;
          typedText.type(place, target.value, stored ?? '');
        }}
        onBlur={() => void save()}
        onKeyDown={(event) => {
          if (event.key !== 'Escape' || typed === undefined || isRefused || isComposing(event.nativeEvent)) return;
          event.stopPropagation(); // what the document stands in stays open
          void save();
        }}
      />
      <TextConflict conflict={conflict} className={conflictClassName} />
    </>
  );
}
