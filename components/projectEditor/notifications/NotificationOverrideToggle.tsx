/*
 * Draws a group of three buttons for one notification choice of a project: follow the general
 * choice, on, or off. It holds no state: the pressed button follows from value, and a click hands
 * the new value to onChange, so nothing looks different until the parent passes it back. Undefined
 * and false must be kept apart: the first inherits, the second switches off.
 */
import type { LucideIcon } from 'lucide-react';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface NotificationOverrideToggleProps {
  readonly Icon: LucideIcon;
  /** The channel and the event. */
  readonly label: string;
  /** None while the general choice holds. */
  readonly value: boolean | undefined;
  /**
   * Names and colours the Default button, but doesn't decide which button is pressed.
   */
  readonly globalValue: boolean;
  readonly disabled?: boolean;
  readonly onChange: (value: boolean | undefined) => void;
}

/** What the person chose for this project stands out from what holds everywhere. */
const LOOKS = {
  on: {
    own: 'bg-success text-white',
    general: 'bg-success-tint text-success-ink',
    other: 'text-success-ink ring-1 ring-success-ink ring-inset',
  },
  off: {
    own: 'bg-danger text-white',
    general: 'bg-danger-tint text-danger-ink',
    other: 'text-danger-ink ring-1 ring-danger-ink ring-inset',
  },
} as const;
/**
 * For On or Off while it isn't the choice.
 */
const UNCHOSEN = 'bg-fill text-ink-2';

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
  // Default wears the colour of what it would bring: with globalValue true and value false, it
  // reads "Default (ON)" with the outline of LOOKS.on, while Off is filled from LOOKS.off.
  const look = LOOKS[globalValue ? 'on' : 'off'];
  const choices = [
    {
      choice: undefined,
      text: `Default (${general})`,
      hint: `Use global default (${general})`,
      look: `min-w-24 ${value === undefined ? look.general : look.other}`,
    },
    { choice: true, text: 'On', hint: 'Override: ON', look: value === true ? LOOKS.on.own : UNCHOSEN },
    { choice: false, text: 'Off', hint: 'Override: OFF', look: value === false ? LOOKS.off.own : UNCHOSEN },
  ];
  return (
    <div role="group" aria-label={label} className="flex flex-none items-center gap-1">
      <Icon className="tlm-i tlm-i-14 mr-1 text-ink-3" />
      {choices.map(({ choice, text, hint, look: own }) => (
        <HoverTooltip key={text} text={hint} className="inline-flex">
          <button
            type="button"
            aria-pressed={value === choice}
            disabled={disabled}
            className={`h-6 rounded-[6px] px-2 text-11 font-medium whitespace-nowrap pointer-coarse:h-9 ${own}`}
            onClick={() => onChange(choice)}
          >
            {text}
          </button>
        </HoverTooltip>
      ))}
    </div>
  );
}
