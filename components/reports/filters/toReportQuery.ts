/*
 * Translates a panel's filters into the server's keys, leaving out lists that are empty and
 * switches that are off. The chosen clients are joined by those they pay for, and the period comes
 * from `toPeriodQuery`.
 */
import type { Client } from '#core/records/client.ts';
import type { InvoiceableFilter } from '#core/services/timerLists.ts';
import { ALL } from './choices.ts';
import type { ReportFilters } from './reportFilters.ts';
import { toPeriodQuery } from './toPeriodQuery.ts';

type Payer = Pick<Client, 'id' | 'billable_client_id'>;

/** What the server is asked for. */
export function toReportQuery(filters: ReportFilters, clients: readonly Payer[]): InvoiceableFilter {
  const { selectedClients, selectedProjects, selectedUsers } = filters;
  // The order of the keys is fixed by the test, and `show_reviewed` is sent even when off, as 0.
  return {
    ...(filters.notUser && { not_user: true }),
    ...(filters.notProject && { not_project: true }),
    ...(filters.notClient && { not_client: true }),
    ...(selectedClients.length > 0 && { client: [...selectedClients, ...billedTo(selectedClients, clients)] }),
    ...(selectedProjects.length > 0 && { project: selectedProjects }),
    ...(selectedUsers.length > 0 && { user: selectedUsers }),
    ...toPeriodQuery(filters),
    ...(filters.showInvoiced && { show_invoiced: true }),
    show_reviewed: filters.showReviewed ? 1 : 0,
  };
}

/** The other clients whose invoices a chosen one pays. */
function billedTo(chosen: readonly string[], clients: readonly Payer[]): readonly string[] {
  // `ALL` covers the billed clients already.
  if (chosen.includes(ALL)) return [];
  // One step only: a client billed to an added one is not added in turn.
  return clients
    .filter(({ id, billable_client_id: payer }) => payer && chosen.includes(payer) && !chosen.includes(id))
    .map(({ id }) => id);
}
