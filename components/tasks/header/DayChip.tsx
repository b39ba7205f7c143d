/*
 * Shows one day as a chip with two buttons, one that opens the calendar and one that clears the
 * day. The state is in useCalendar, which gets the day and onChange and gives back the day to
 * show, the two actions and the props of the input.
 */
import { type LucideIcon, X } from 'lucide-react';
import { useRef } from 'react';
import { readDay } from '#core/lib/time.ts';
import { useCalendar } from '#ui/forms/useCalendar.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { CHIP, CHIP_TONES } from './chip.ts';

interface DayChipProps {
  readonly Icon: LucideIcon;
  /** What day it is: "Due date". */
  readonly label: string;
  /** "YYYY-MM-DD"; empty for none. */
  readonly day: string;
  /**
   * The tooltip, and the button's accessible name as long as no day is shown.
   */
  readonly hint: string;
  readonly tone?: keyof typeof CHIP_TONES;
  /** Told the new day, or an empty text. */
  readonly onChange: (day: string) => void;
}

/** A day of the task; a press opens the calendar to choose another. */
export function DayChip({ Icon, label, day, hint, tone = 'plain', onChange }: DayChipProps) {
  const button = useRef<HTMLButtonElement>(null);
  const { shown, open, clear, field } = useCalendar(day, onChange);
  // Undefined without a day, which takes away the tone and the clear button and leaves the icon
  // alone.
  const text = readDay(shown)?.format('MMM D');
  return (
    <span
      className={`relative ${CHIP} ${text ? CHIP_TONES[tone] : '-ml-2 text-ink-3 hover:bg-fill hover:text-ink max-sm:ml-0'}`}
    >
      <HoverTooltip text={hint}>
        <button
          ref={button}
          type="button"
          className="tlm-target inline-flex items-center gap-1.5"
          aria-label={text ? `${label}: ${text}` : hint}
          onClick={open}
        >
          <Icon className="tlm-i tlm-i-14" />
          {text}
        </button>
      </HoverTooltip>
      {text && (
        <button
          type="button"
          className="tlm-target -mr-1 inline-flex opacity-70 hover:opacity-100"
          aria-label={`Clear ${label.toLowerCase()}`}
          onClick={() => {
            // Clearing unmounts the button that was pressed, and the keyboard focus would be lost
            // with it.
            button.current!.focus(); // this one goes
            clear();
          }}
        >
          <X className="tlm-i tlm-i-12" />
        </button>
      )}
      <input {...field} />
    </span>
  );
}
