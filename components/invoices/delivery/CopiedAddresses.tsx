import { Mail, X } from 'lucide-react';
import { type KeyboardEvent, useRef } from 'react';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import type { MailForm } from './mailForm.ts';

type Copies = Pick<MailForm, 'copies' | 'nextCopy'>;

interface CopiedAddressesProps extends Copies {
  readonly id: string;
  readonly onChange: (changes: Partial<Copies>) => void;
}

/** Who else gets a mail: Enter takes in the address that is typed. */
export function CopiedAddresses({ id, copies, nextCopy, onChange }: CopiedAddressesProps) {
  const field = useRef<HTMLInputElement>(null);
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || isComposing(event.nativeEvent)) return;
    event.preventDefault();
    if (nextCopy.trim()) onChange({ copies: [...copies, nextCopy.trim()], nextCopy: '' });
  };
  return (
    // oxlint-disable-next-line jsx-a11y/click-events-have-key-events, jsx-a11y/no-static-element-interactions -- Tab leads to the field itself
    <div
      className="tlm-form-input flex min-h-11 cursor-text flex-wrap items-center gap-1.5 px-2.5 py-2"
      onClick={() => field.current!.focus()}
    >
      {copies.map((address, at) => (
        <span
          // oxlint-disable-next-line react/no-array-index-key -- an address may stand there twice
          key={at}
          className="inline-flex h-6 max-w-full items-center gap-1.5 rounded-chip bg-fill pl-2 text-12"
        >
          <Mail className="tlm-i tlm-i-14 text-ink-3" />
          <span className="truncate">{address}</span>
          <button
            type="button"
            className="tlm-target grid size-6 flex-none place-items-center"
            aria-label={`Remove ${address}`}
            onClick={() => onChange({ copies: copies.filter((_, other) => other !== at) })}
          >
            <X className="tlm-i tlm-i-12" />
          </button>
        </span>
      ))}
      <input
        ref={field}
        id={id}
        type="text"
        inputMode="email"
        autoComplete="off"
        className="max-w-full border-0 bg-transparent px-1 text-12 outline-none"
        style={{ width: Math.max(20, 12 * nextCopy.length) }}
        value={nextCopy}
        onChange={({ target }) => onChange({ nextCopy: target.value })}
        onKeyDown={onKeyDown}
      />
    </div>
  );
}
