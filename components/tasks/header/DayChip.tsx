import { type LucideIcon, X } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { readDay } from '#core/lib/time.ts';
import { debounce } from '#ui/hooks/debounce.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { CHIP, CHIP_TONES } from './chip.ts';

interface DayChipProps {
  readonly Icon: LucideIcon;
  /** What day it is: "Due date". */
  readonly label: string;
  /** "YYYY-MM-DD"; empty for none. */
  readonly day: string;
  readonly hint: string;
  readonly tone?: keyof typeof CHIP_TONES;
  /** Told the new day, or an empty text. */
  readonly onChange: (day: string) => void;
}

/** The arrow keys choose day after day in the calendar; only the one they rest on counts. */
const PAUSE_MS = 500;

/** A day of the task; a press opens the calendar to choose another. */
export function DayChip({ Icon, label, day, hint, tone = 'plain', onChange }: DayChipProps) {
  const calendar = useRef<HTMLInputElement>(null);
  const button = useRef<HTMLButtonElement>(null);
  const [picked, setPicked] = useState<string>();
  const save = useSteadyCallback((next: string) => {
    setPicked(undefined);
    if (next !== day) onChange(next);
  });
  const [saveSoon] = useState(() => debounce(save, PAUSE_MS));
  useEffect(() => saveSoon.flush, [saveSoon]);

  const shown = picked ?? day;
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
          onClick={() => calendar.current!.showPicker()}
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
            button.current!.focus(); // this one goes
            saveSoon.cancel();
            save('');
          }}
        >
          <X className="tlm-i tlm-i-12" />
        </button>
      )}
      {/* A date field would write the day in the browser's own way, so it only brings the calendar. */}
      <input
        ref={calendar}
        type="date"
        tabIndex={-1}
        aria-hidden
        className="pointer-events-none absolute inset-0 -z-1 size-full opacity-0"
        min="1900-01-01"
        max="9999-12-31"
        value={shown}
        onChange={({ target }) => {
          setPicked(target.value);
          saveSoon(target.value);
        }}
      />
    </span>
  );
}
