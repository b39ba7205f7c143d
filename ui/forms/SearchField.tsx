import { Search, X } from 'lucide-react';
import { type KeyboardEvent, useRef } from 'react';
import { isComposing } from '../keyboard/isComposing.ts';
import { TextInput } from './TextInput.tsx';

interface SearchFieldProps {
  readonly label: string;
  readonly placeholder: string;
  readonly text: string;
  readonly onChange: (text: string) => void;
  /** Whoever doesn't want to wait until the search begins by itself. */
  readonly onEnter?: () => void;
  readonly disabled?: boolean;
  /** Takes the focus at first. */
  readonly isFocused?: boolean;
  readonly className?: string;
  /** Of the field itself. */
  readonly fieldClassName?: string;
}

/** What a list is searched for. Escape and the cross empty it. */
export function SearchField({
  label,
  placeholder,
  text,
  onChange,
  onEnter,
  disabled,
  isFocused,
  className = '',
  fieldClassName = '',
}: SearchFieldProps) {
  const field = useRef<HTMLInputElement>(null);
  const clear = () => {
    onChange('');
    field.current!.focus();
  };
  const onKeyDown = (event: KeyboardEvent) => {
    if (isComposing(event.nativeEvent)) return;
    if (event.key === 'Enter') onEnter?.();
    if (event.key !== 'Escape' || text === '') return;
    event.preventDefault(); // the drawer or dialog around it stays
    clear();
  };
  return (
    <div className={`relative ${className}`}>
      <Search className="tlm-i pointer-events-none absolute inset-y-0 left-2.5 my-auto text-ink-3" />
      <TextInput
        ref={field}
        size="sm"
        aria-label={label}
        placeholder={placeholder}
        className={`w-full pr-8! pl-8.5! ${fieldClassName}`}
        value={text}
        disabled={disabled}
        isFocused={isFocused}
        onChange={(event) => onChange(event.target.value)}
        onKeyDown={onKeyDown}
      />
      {text !== '' && (
        <button
          type="button"
          className="tlm-btn btn-ghost btn-icon btn-sm absolute! inset-y-0 right-1 my-auto"
          aria-label="Clear search"
          title="Clear search"
          disabled={disabled}
          onClick={clear}
        >
          <X className="tlm-i" />
        </button>
      )}
    </div>
  );
}
