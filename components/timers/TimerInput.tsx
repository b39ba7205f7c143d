import { takeFocus } from '#core/feedback/takeFocus.ts';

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
}

const PARTS = [
  { name: 'hours', placeholder: 'H', seconds: 3600, most: Infinity },
  { name: 'minutes', placeholder: 'M', seconds: 60, most: 59 },
  { name: 'seconds', placeholder: 'S', seconds: 1, most: 59 },
] as const;

/** A duration as hours, minutes and seconds. */
export function TimerInput({ value, onChange, id, label, className = '', isFocused = false }: TimerInputProps) {
  const whole = Math.max(Math.trunc(value) || 0, 0);
  return (
    <div
      role="group"
      aria-label={label}
      className={`tlm-form-input flex items-center gap-1 pl-3 has-[:focus]:outline-2 has-[:focus]:outline-primary-ink ${className}`}
    >
      {PARTS.map(({ name, placeholder, seconds, most }, at) => {
        const part = Math.floor(whole / seconds) % (most + 1);
        const type = (text: string) => {
          const typed = Math.min(Math.max(Number.parseInt(text, 10) || 0, 0), most);
          onChange(whole + (typed - part) * seconds);
        };
        return (
          <span key={name} className="flex min-w-0 items-center gap-1">
            {at > 0 && <span className="text-ink-3">:</span>}
            <input
              ref={isFocused && at === 0 ? takeFocus : undefined}
              id={at === 0 ? id : undefined}
              type="number"
              inputMode="numeric"
              min={0}
              max={most === Infinity ? undefined : most}
              aria-label={`${label}, ${name}`}
              placeholder={placeholder}
              className="tlm-num w-8 min-w-0 [appearance:textfield] rounded-chip bg-transparent text-center focus:outline-none [&::-webkit-inner-spin-button]:hidden"
              value={part || ''}
              onFocus={(event) => event.target.select()}
              onChange={(event) => type(event.target.value)}
            />
          </span>
        );
      })}
    </div>
  );
}
