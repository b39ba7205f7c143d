import { useLayoutEffect, useRef } from 'react';
import { useFormDialog } from '#ui/dialogs/useFormDialog.ts';

interface WizardStepsProps {
  readonly steps: readonly string[];
  /** Index of the present one. */
  readonly current: number;
}

/** Where somebody is in a dialog of several steps. Takes the focus at each new one: a key held down goes no further. */
export function WizardSteps({ steps, current }: WizardStepsProps) {
  const { running } = useFormDialog();
  const list = useRef<HTMLOListElement>(null);
  const shown = useRef(current);
  const isBusy = running !== undefined;
  useLayoutEffect(() => {
    if (isBusy || shown.current === current) return;
    shown.current = current;
    list.current!.focus();
  }, [isBusy, current]);
  return (
    <ol
      ref={list}
      tabIndex={-1}
      aria-label={`Step ${current + 1} of ${steps.length}: ${steps[current]}`}
      className="flex flex-none items-center gap-2 text-12 font-medium text-ink-3 outline-none max-md:gap-1.5"
    >
      {steps.map((step, at) => (
        <li
          key={step}
          aria-current={at === current ? 'step' : undefined}
          className={`flex items-center gap-2 not-first:before:h-px not-first:before:w-8 not-first:before:bg-fill-strong max-md:gap-1.5 max-md:not-first:before:w-3 ${at === current ? 'text-ink' : ''}`}
        >
          <b className={`grid size-5 place-items-center rounded-full text-11 font-semibold ${markClass(at, current)}`}>
            {at + 1}
          </b>
          <span className={at === current ? '' : 'max-md:sr-only'}>{step}</span>
        </li>
      ))}
    </ol>
  );
}

function markClass(at: number, current: number): string {
  if (at === current) return 'bg-primary text-white';
  return at < current ? 'bg-primary-tint text-primary-ink' : 'bg-fill text-ink-2';
}
