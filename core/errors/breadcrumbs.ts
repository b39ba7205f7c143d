interface Step {
  /** ms since the page started. */
  readonly time: number;
  readonly kind: string;
  readonly label: string;
}

const MOST_STEPS = 10;
const LONGEST_LABEL = 120;

const steps: Step[] = [];

/** Remembers what the person did, for the report of a crash that may follow. */
export function addBreadcrumb(kind: 'api' | 'route', label: string | null | undefined): void {
  if (!label) return;
  steps.push({ time: Math.round(performance.now()), kind, label: label.slice(0, LONGEST_LABEL) });
  if (steps.length > MOST_STEPS) steps.shift();
}

/** The last steps, oldest first, each with its distance to the newest; empty when there were none. */
export function formatBreadcrumbs(): string {
  const newest = steps.at(-1);
  if (!newest) return '';
  const lines = steps.map(
    ({ time, kind, label }) => `  ${String(newest.time - time).padStart(6)}ms before  ${kind}  ${label}`,
  );
  return ['Last steps before the crash:', ...lines].join('\n');
}
