/*
 * Shows the Import button and loads the wizard on demand. What the wizard reports as imported is
 * kept in a ref while the dialog is open, and compared with the list's filter on closing. Where
 * the filter hides some of it, a toast offers to change the filter; a report that comes after
 * closing is checked at once.
 */
import { Upload } from 'lucide-react';
import { useRef, useState } from 'react';
import type { ReportFilters } from '#components/reports/filters/reportFilters.ts';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import type { InvoiceableFilter } from '#core/services/timerLists.ts';
import type { ImportedTimer } from '#core/services/timers.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { toastWithStep } from '#ui/toasts/toasts.ts';
import { findHiddenTime } from './findHiddenTime.ts';

const wizard = () => loadOnDemand(() => import('./TimerImportWizard.tsx'));

interface TimerImportButtonProps {
  /** What the list around it was asked for. */
  readonly filter: InvoiceableFilter | undefined;
  /** Called when there may be more time. */
  readonly onImported: () => void;
  readonly onShow: (changes: Partial<ReportFilters>) => void;
}

/** Opens the import of time, and says afterwards where the list hides it. */
export function TimerImportButton({ filter, onImported, onShow }: TimerImportButtonProps) {
  const { getItem } = useAppContext();
  const [isOpen, setIsOpen] = useState(false);
  const signalUntilLeft = useSignalUntilLeft();
  // A ref, as nothing drawn depends on it and `close` has to find what `take` stored without
  // waiting for a render.
  const unannounced = useRef<readonly ImportedTimer[]>([]);

  function announceHidden() {
    const imported = unannounced.current;
    // Emptied before the check, so that opening and closing the dialog again doesn't announce the
    // same time twice.
    unannounced.current = [];
    const { count, changes } = findHiddenTime(imported, filter ?? {}, getItem('projects'));
    if (count === 0) return;
    // With 3 imported and 2 of them hidden it says "some of what was imported"; with 3 of 3, "what
    // was imported".
    const what = count < imported.length ? 'some of what was imported' : 'what was imported';
    toastWithStep(`The list's filter hides ${what}.`, 'Show', () => onShow(changes), { signal: signalUntilLeft() });
  }
  const take = useSteadyCallback((imported: readonly ImportedTimer[]) => {
    onImported();
    unannounced.current = imported;
    if (!isOpen) announceHidden(); // nobody sees the list behind the dialog
  });
  const close = () => {
    setIsOpen(false);
    announceHidden();
  };

  return (
    <>
      <button type="button" className="tlm-btn btn-secondary" onClick={() => setIsOpen(true)}>
        <Upload className="tlm-i" />
        Import
      </button>
      <DialogOnDemand load={wizard} props={{ isOpen, onClose: close, onImportComplete: take }} />
    </>
  );
}
