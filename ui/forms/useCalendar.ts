import { type ComponentProps, useCallback, useRef, useState } from 'react';
import { useSteadyCallback } from '../hooks/useSteadyCallback.ts';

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
  /** React's own event comes with each day that the arrow keys pass, the browser's once a day is chosen. */
  const listen = useCallback(
    (input: HTMLInputElement) => {
      const choose = () => save(input.value);
      calendar.current = input;
      input.addEventListener('change', choose);
      return () => input.removeEventListener('change', choose);
    },
    [save],
  );

  const shown = picked ?? day;
  return {
    shown,
    open() {
      try {
        calendar.current!.showPicker();
      } catch {
        calendar.current!.click(); // an older browser
      }
    },
    clear: () => save(''),
    field: {
      ref: listen,
      type: 'date',
      tabIndex: -1,
      'aria-hidden': true,
      className: 'pointer-events-none absolute inset-0 -z-1 size-full opacity-0',
      min: '1900-01-01',
      max: '9999-12-31',
      value: shown,
      // Closed without a choice, it goes back to the day that it began with, and no other event comes.
      onChange: ({ target }) => setPicked(target.value === day ? undefined : target.value),
    } satisfies ComponentProps<'input'>,
  };
}
