import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { type ExportedRecord, type ExportFormat, exportRecords } from './exportRecords.ts';
import type { NamedLists } from './readTimerNames.ts';

/** Gives what saves timers as a file that is named after the report. */
export function useTimerExport(
  report: string,
  toRecords: (timers: readonly Timer[], lists: NamedLists) => ExportedRecord[],
): (timers: readonly Timer[], format: ExportFormat) => Promise<void> {
  const { getItem } = useAppContext();
  return async (timers, format) => {
    const lists = {
      clients: getItem('clients'),
      projects: getItem('projects'),
      company_users: getItem('company_users'),
    };
    try {
      await exportRecords(toRecords(timers, lists), format, report);
    } catch (error) {
      console.error('Failed to export timers:', error);
      toastError("The file couldn't be made. Try again.");
    }
  };
}
