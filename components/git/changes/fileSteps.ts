import { now } from '#core/lib/time.ts';

/** What was done, or is being done, about one file. */
export interface FileStep {
  readonly id: number;
  readonly repository: string;
  readonly action: 'ignore' | 'discard' | 'stash' | 'verification';
  readonly file: string;
  readonly status: 'pending' | 'success' | 'error';
  readonly message: string;
  /** Time of day of the last change. */
  readonly at: string;
}

export type Outcome = Pick<FileStep, 'status' | 'message'>;

/** Keeps the steps of one run, and hands them on whenever one changes. */
export function keepSteps(show: (steps: readonly FileStep[]) => void) {
  let steps: readonly FileStep[] = [];
  const put = (next: readonly FileStep[]) => show((steps = next));
  const at = () => now().format('h:mm:ss A');
  return {
    add(repository: string, action: FileStep['action'], files: readonly string[], outcome: Outcome): void {
      const first = steps.length;
      put([
        ...steps,
        ...files.map((file, place) => ({ id: first + place, repository, action, file, ...outcome, at: at() })),
      ]);
    },
    /** Gives the steps of one action in a repository their outcome; those without one stay as they are. */
    settle(repository: string, action: FileStep['action'], outcomeOf: (step: FileStep) => Outcome | undefined): void {
      const isMeant = (step: FileStep) => step.repository === repository && step.action === action;
      put(
        steps.map((step) => {
          const outcome = isMeant(step) ? outcomeOf(step) : undefined;
          return outcome ? { ...step, ...outcome, at: at() } : step;
        }),
      );
    },
    hasFailed: () => steps.some(({ action, status }) => action !== 'verification' && status === 'error'),
  };
}
