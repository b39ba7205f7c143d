import { useEffect, useRef, type ReactNode } from 'react';
import type { TimerFaults } from './timerFaults.ts';

interface TimerFormGridProps {
  /** For the button that sends it. */
  readonly id: string;
  readonly className?: string;
  readonly disabled: boolean;
  /** Of the last attempt to save. */
  readonly faults: TimerFaults;
  readonly onSubmit: () => void;
  readonly children: ReactNode;
}

/** The grid of a timer's fields. After a refusal the first field at fault has the focus. */
export function TimerFormGrid({ id, className = '', disabled, faults, onSubmit, children }: TimerFormGridProps) {
  const form = useRef<HTMLFormElement>(null);
  useEffect(() => form.current!.querySelector<HTMLElement>('[aria-invalid="true"]')?.focus(), [faults]);
  return (
    <form
      ref={form}
      id={id}
      className={className}
      onSubmit={(event) => {
        event.preventDefault();
        onSubmit();
      }}
    >
      <fieldset disabled={disabled} className="grid gap-4 px-6 pt-5 pb-6 *:min-w-0 @min-[420px]:grid-cols-2">
        {children}
      </fieldset>
    </form>
  );
}
