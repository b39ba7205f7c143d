import type { FunctionComponent } from 'react';
interface TimerImportWizardProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** Called after an import that has created time. */
  readonly onImportComplete?: () => void;
}

/** Makes time entries of the rows of a spreadsheet. */
const TimerImportWizard: FunctionComponent<TimerImportWizardProps> = () => null;
export default TimerImportWizard;
