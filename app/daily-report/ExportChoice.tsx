import { useState } from 'react';
import type { ExportFormat } from '#components/reports/export/exportRecords.ts';
import { useTimerExport } from '#components/reports/export/useTimerExport.ts';
import type { Timer } from '#core/records/timer.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { toExportedRecords } from './toExportedRecords.ts';

/** Saves the selected timers as a file. */
export function ExportChoice({ timers }: { readonly timers: readonly Timer[] }) {
  const exportTimers = useTimerExport('dailyreport', toExportedRecords);
  const [format, setFormat] = useState<ExportFormat | ''>('');

  const save = async () => {
    if (format && timers.length > 0) await exportTimers(timers, format);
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
