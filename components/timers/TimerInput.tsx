import type { ClipboardEvent, KeyboardEvent } from 'react';
import { takeFocus } from '#ui/overlay/takeFocus.ts';

interface TimerInputProps {
  /** Whole seconds. */
  readonly value: number;
  readonly onChange: (seconds: number) => void;
  /** Of the hours, for the label. */
  readonly id?: string;
  /** What the time is, for people who don't see the label: "Duration". */
  readonly label: string;
  readonly className?: string;
  /** Takes the focus at first. */
  readonly isFocused?: boolean;
  readonly 'aria-invalid'?: boolean;
  readonly 'aria-describedby'?: string | undefined;
}

const PARTS = [
  { name: 'hours', placeholder: 'H', seconds: 3600, most: Infinity },
  { name: 'minutes', placeholder: 'M', seconds: 60, most: 59 },
  { name: 'seconds', placeholder: 'S', seconds: 1, most: 59 },
] as const;

/** "1:30", "01:30:00" */
const CLOCK = /^(\d+):([0-5]?\d)(?::([0-5]?\d))?$/;

/** A duration as hours, minutes and seconds. */
export function TimerInput({
  value,
  onChange,
  id,
  label,
  className = '',
  isFocused = false,
  ...described
}: TimerInputProps) {
  const whole = Math.max(Math.trunc(value) || 0, 0);
  return (
    <div role="group" aria-label={label} className={`tlm-form-input flex items-center gap-1 pl-3 ${className}`}>
      {PARTS.map(({ name, placeholder, seconds, most }, at) => {
        const part = Math.floor(whole / seconds) % (most + 1);
        const type = (text: string) => {
          const typed = Math.min(Math.max(Number.parseInt(text, 10) || 0, 0), most);
          onChange(whole + (typed - part) * seconds);
        };
        // A number field leaves out what is no digit: "1:30" would be 130 hours.
        const paste = (event: ClipboardEvent) => {
          event.preventDefault();
          const text = event.clipboardData.getData('text').trim();
          const [, hours, minutes, rest = 0] = CLOCK.exec(text) ?? [];
          if (hours) onChange(Number(hours) * 3600 + Number(minutes) * 60 + Number(rest));
          else type(text);
        };
        return (
          // The whole height of the field leads to its part.
          <label key={name} className="-my-3 flex min-w-0 cursor-text items-center gap-1 py-3">
            {at > 0 && <span className="text-ink-3">:</span>}
            <input
              ref={isFocused && at === 0 ? takeFocus : undefined}
              id={at === 0 ? id : undefined}
              type="number"
              inputMode="numeric"
              min={0}
              max={most === Infinity ? undefined : most}
              aria-label={`${label}, ${name}`}
              {...described}
              placeholder={placeholder}
              className="tlm-num w-8 min-w-0 [appearance:textfield] rounded-chip bg-transparent text-center focus:bg-primary-tint focus:outline-hidden [&::-webkit-inner-spin-button]:hidden"
              value={part || ''}
              onFocus={(event) => event.target.select()}
              onChange={(event) => type(event.target.value)}
              onPaste={paste}
              onKeyDown={goOnAfterMark}
            />
          </label>
        );
      })}
    </div>
  );
}

/** People who type "1:30" mean the next field by the mark. */
function goOnAfterMark(event: KeyboardEvent<HTMLInputElement>): void {
  if (!/^[:.,]$/.test(event.key)) return;
  event.preventDefault();
  event.currentTarget.parentElement?.nextElementSibling?.querySelector('input')?.focus();
}
