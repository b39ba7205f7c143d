import { type ComponentProps, useEffect, useRef, useState } from 'react';
import { debounce } from '#ui/hooks/debounce.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';

/** The arrow keys choose day after day in the calendar; only the one they rest on counts. */
const PAUSE_MS = 500;

/**
 * The browser's calendar for a day, "YYYY-MM-DD" or empty, behind whatever shows that day: a date field would write it in
 * the browser's own way. Put `field` into an input beside the button that opens it.
 */
export function useCalendar(day: string, onChange: (day: string) => void) {
  const calendar = useRef<HTMLInputElement>(null);
  const [picked, setPicked] = useState<string>();
  const save = useSteadyCallback((next: string) => {
    setPicked(undefined);
    if (next !== day) onChange(next);
  });
  const [saveSoon] = useState(() => debounce(save, PAUSE_MS));
  useEffect(() => saveSoon.flush, [saveSoon]);

  const shown = picked ?? day;
  return {
    shown,
    open: () => calendar.current!.showPicker(),
    clear() {
      saveSoon.cancel();
      save('');
    },
    field: {
      ref: calendar,
      type: 'date',
      tabIndex: -1,
      'aria-hidden': true,
      className: 'pointer-events-none absolute inset-0 -z-1 size-full opacity-0',
      min: '1900-01-01',
      max: '9999-12-31',
      value: shown,
      onChange({ target }) {
        setPicked(target.value);
        saveSoon(target.value);
      },
    } satisfies ComponentProps<'input'>,
  };
}
