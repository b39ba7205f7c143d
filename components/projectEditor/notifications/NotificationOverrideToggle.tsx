import type { LucideIcon } from 'lucide-react';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface NotificationOverrideToggleProps {
  readonly Icon: LucideIcon;
  /** The channel and the event. */
  readonly label: string;
  /** None while the general choice holds. */
  readonly value: boolean | undefined;
  readonly globalValue: boolean;
  readonly disabled?: boolean;
  readonly onChange: (value: boolean | undefined) => void;
}

const LOOKS = {
  on: { chosen: 'bg-success text-white', other: 'text-success-ink ring-1 ring-success-ink ring-inset' },
  off: { chosen: 'bg-danger text-white', other: 'text-danger-ink ring-1 ring-danger-ink ring-inset' },
} as const;

/** Whether the person is told in one way of one kind of event: as everywhere, always or never. */
export function NotificationOverrideToggle({
  Icon,
  label,
  value,
  globalValue,
  disabled,
  onChange,
}: NotificationOverrideToggleProps) {
  const general = globalValue ? 'ON' : 'OFF';
  const generalLook = LOOKS[globalValue ? 'on' : 'off'];
  const choices = [
    { choice: undefined, text: `Default (${general})`, hint: `Use global default (${general})`, ...generalLook },
    { choice: true, text: 'On', hint: 'Override: ON', chosen: LOOKS.on.chosen, other: 'bg-fill text-ink-2' },
    { choice: false, text: 'Off', hint: 'Override: OFF', chosen: LOOKS.off.chosen, other: 'bg-fill text-ink-2' },
  ];
  return (
    <div role="group" aria-label={label} className="flex flex-none items-center gap-1">
      <Icon className="tlm-i tlm-i-14 mr-1 text-ink-3" />
      {choices.map(({ choice, text, hint, chosen, other }) => (
        <HoverTooltip key={text} text={hint} className="inline-flex">
          <button
            type="button"
            aria-pressed={value === choice}
            disabled={disabled}
            className={`h-6 rounded-[6px] px-2 text-11 font-medium whitespace-nowrap pointer-coarse:h-9 ${value === choice ? chosen : other}`}
            onClick={() => onChange(choice)}
          >
            {text}
          </button>
        </HoverTooltip>
      ))}
    </div>
  );
}
