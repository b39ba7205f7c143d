import { useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import { typedText } from '#core/session/typedText.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { TextConflict } from '#ui/conflict/TextConflict.tsx';
import { useTypedConflict } from '#ui/conflict/useTypedConflict.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { placeOfText, saveInvoiceText, type TextField } from './saveInvoiceText.ts';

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
  /** Stands in a bar of one line: it grows over what is below, and only while somebody writes. */
  readonly isInBar?: boolean;
  readonly className?: string;
}

const IN_BAR = `-mx-2 max-h-15 w-[calc(100%+16px)] placeholder:font-normal
  @min-[640px]:absolute @min-[640px]:-top-1 @min-[640px]:not-focus:max-h-5 @min-[640px]:not-focus:min-h-0
  @min-[640px]:not-focus:overflow-hidden @min-[640px]:not-focus:pb-0`;
const UNDER_BAR = 'absolute inset-x-3 top-full z-1 mt-1 max-h-[50dvh] overflow-y-auto font-normal shadow-pop';

/** Larger to a thumb: its upper half lies over its label. */
const ON_TOUCH = `pointer-coarse:@min-[640px]:not-focus:-mt-5 pointer-coarse:@min-[640px]:not-focus:max-h-10
  pointer-coarse:@min-[640px]:not-focus:pt-6`;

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
  isInBar = false,
  className = '',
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

  const text = (
    <textarea
      className={`tlm-quiet-input tlm-scrollbar field-sizing-content max-md:min-h-10 @max-[640px]:-my-2 @max-[640px]:py-3 ${isInBar ? `${IN_BAR} ${ON_TOUCH}` : className}`}
      rows={1}
      title={(isInBar && stored) || undefined}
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
  );
  return (
    <>
      {isInBar ? <span className="relative block @min-[640px]:h-5">{text}</span> : text}
      <TextConflict conflict={conflict} className={isInBar ? UNDER_BAR : 'my-2 text-left'} />
    </>
  );
}
