import { type Id, sameId } from '#core/lib/sameId.ts';
import type { HomeSummary, OverdueInvoice } from '#core/records/ownerSummary.ts';
import type { Project } from '#core/records/project.ts';
import type { Timer } from '#core/records/timer.ts';

/** What else wants the person's attention, beside what can be planned. */
export const ATTENTION_LISTS = [
  { key: 'attn_timers', title: 'Timers', dot: '#10b981' },
  { key: 'attn_pastdue', title: 'Past due invoices', dot: '#dc2626' },
] as const;

export interface RunningTimer {
  readonly id: Timer['id'];
  readonly label: string;
  readonly project: string;
  readonly opens: { readonly type: 'task' | 'project'; readonly id: string } | undefined;
}

export function runningTimers(
  timers: readonly Timer[],
  projects: readonly Project[],
  me: Id | undefined,
): readonly RunningTimer[] {
  return timers
    .filter((timer) => timer.status === 'running' && sameId(timer.company_user_id, me))
    .map(({ id, task_id, task_title, project_id }) => {
      const project = projects.find((one) => sameId(one.id, project_id))?.name;
      return {
        id,
        label: task_title || project || 'Running timer',
        project: project || 'Running',
        opens: task_id ? { type: 'task', id: task_id } : project_id ? { type: 'project', id: project_id } : undefined,
      };
    });
}

export interface PastDueInvoice extends OverdueInvoice {
  readonly id: OverdueInvoice['invoice_id'];
  readonly client: string;
}

export const pastDueInvoices = (summary: HomeSummary | undefined): readonly PastDueInvoice[] =>
  (summary?.cards.overdue_invoices.rows ?? []).flatMap(({ client, invoices }) =>
    invoices.map((invoice) => ({ ...invoice, id: invoice.invoice_id, client: client?.name || '—' })),
  );
