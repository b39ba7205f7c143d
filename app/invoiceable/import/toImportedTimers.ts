import type { Project } from '#core/records/project.ts';
import type { ImportedTimer } from '#core/services/timers.ts';
import { isComplete } from './findProblems.ts';
import type { ImportRow } from './importRow.ts';

/** What is sent of the rows: one record for each that is complete. */
export function toImportedTimers(
  rows: readonly { readonly data: ImportRow }[],
  projects: readonly Pick<Project, 'id' | 'client_id'>[],
): ImportedTimer[] {
  const clientOf = new Map(projects.map(({ id, client_id }) => [id, client_id]));
  return rows
    .filter(({ data }) => isComplete(data))
    .map(({ data: row }) => ({
      company_user_id: row.matchedUser!.id,
      report_at: `${row.parsedDate} ${row.parsedStart ?? '09:00'}:00`, // as the file has it, whatever the zone
      project_id: row.matchedProject?.id ?? null,
      client_id: clientOf.get(row.matchedProject?.id ?? '') ?? null,
      task_id: row.matchedTask?.id ?? null,
      duration: Math.round(row.hours * 3600),
      notes: row.notes,
      is_billable: row.isBillable,
      client_rate: row.clientRate || null, // nor 0 or NaN
      user_rate: row.userRate || null,
    }));
}
