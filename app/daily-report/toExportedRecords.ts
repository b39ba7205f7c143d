import type { ExportedRecord } from '#components/reports/export/exportRecords.ts';
import { formatMoment } from '#components/reports/formatMoment.ts';
import { timeToDecimal } from '#core/lib/durations.ts';
import { totalToDecimal } from '#core/lib/money.ts';
import type { Id } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import type { AppState } from '#core/store/state.ts';
import { earnedBy } from './earnings.ts';

/** Timers as the report exports them. */
export function toExportedRecords(
  timers: readonly Timer[],
  { clients, projects, company_users }: Pick<AppState, 'clients' | 'projects' | 'company_users'>,
): ExportedRecord[] {
  const [clientNames, projectNames, people] = [clients, projects, company_users].map(namesById);
  return timers.map((timer) => ({
    ID: timer.id,
    Earned: totalToDecimal(earnedBy(timer)),
    'User Rate': totalToDecimal(timer.user_rate ?? 0),
    Client: timer.project_id ? clientNames!.get(String(timer.client_id)) : undefined,
    Project: timer.project_id ? projectNames!.get(timer.project_id) : undefined,
    Report_at: formatMoment(timer.report_at),
    User: people!.get(String(timer.company_user_id)),
    Time: timeToDecimal(timer.duration),
    Task: timer.task_title,
  }));
}

function namesById(rows: readonly { readonly id: Id; readonly name: string }[]): ReadonlyMap<string, string> {
  return new Map(rows.map(({ id, name }) => [String(id), name]));
}
