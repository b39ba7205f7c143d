import { useState } from 'react';
import { exportRecords, type ExportFormat } from '#components/reports/export/exportRecords.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { toastError } from '#ui/toasts/toasts.ts';
import { toExportedRecords } from './toExportedRecords.ts';

/** Saves the selected timers as a file. */
export function ExportChoice({ timers }: { readonly timers: readonly Timer[] }) {
  const { getItem } = useAppContext();
  const [format, setFormat] = useState<ExportFormat | ''>('');

  const save = async () => {
    if (!format || timers.length === 0) return;
    const names = {
      clients: getItem('clients'),
      projects: getItem('projects'),
      company_users: getItem('company_users'),
    };
    try {
      await exportRecords(toExportedRecords(timers, names), format, 'dailyreport');
    } catch (error) {
      console.error('Failed to export timers:', error);
      toastError("The file couldn't be made. Try again.");
    }
  };
  return (
    <div className="flex items-center gap-2 p-3">
      <SelectInput
        size="sm"
        className="w-48"
        aria-label="Bulk action"
        value={format}
        onChange={(event) => setFormat(event.target.value as ExportFormat | '')}
      >
        <option value="">Select Bulk Action</option>
        <option value="xls">Download XLS</option>
        <option value="csv">Download CSV</option>
      </SelectInput>
      <button type="button" className="tlm-btn btn-secondary" onClick={save}>
        Go
      </button>
    </div>
  );
}
