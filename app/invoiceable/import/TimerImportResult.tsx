import type { FunctionComponent } from 'react';
import type { TimerImport } from '#core/services/timers.ts';

interface TimerImportResultProps {
  readonly importResult: TimerImport;
}

/** How many entries an import has made, and what went wrong with the others. */
export const TimerImportResult: FunctionComponent<TimerImportResultProps> = () => null;
