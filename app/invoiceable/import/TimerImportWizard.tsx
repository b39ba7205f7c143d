import type { FunctionComponent } from 'react';
import type { ImportedTimer } from '#core/services/timers.ts';

interface TimerImportWizardProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** Called after an import that has created time, with what was sent. */
  readonly onImportComplete?: (sent: readonly ImportedTimer[]) => void;
}

/** Makes time entries of the rows of a spreadsheet. */
const TimerImportWizard: FunctionComponent<TimerImportWizardProps> = () => null;
export default TimerImportWizard;
