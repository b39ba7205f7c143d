/**
 * Draws the numbered trail of a dialog with several steps, comparing each index with `current` to
 * mark it as done, present or to come. On phones only the present step keeps its visible name.
 */
interface WizardStepsProps {
  /**
   * The names serve as React keys too, so no two may be equal.
   */
  readonly steps: readonly string[];
  /** Index of the present one. */
  readonly current: number;
}

/** Where somebody is in a dialog of several steps. */
export function WizardSteps({ steps, current }: WizardStepsProps) {
  return (
    <ol className="flex items-center gap-2 text-12 font-medium text-ink-3 max-md:gap-1.5">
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

/**
 * With `current` 1, index 0 gets the tint, 1 the full colour and 2 the plain fill.
 */
function markClass(at: number, current: number): string {
  if (at === current) return 'bg-primary text-white';
  return at < current ? 'bg-primary-tint text-primary-ink' : 'bg-fill text-ink-2';
}
