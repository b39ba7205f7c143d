/*
 * Turns invoice items into timers, so that owners can bill them in the same list as tracked time.
 * Items pass the same filter of days, projects and clients as timers do, with their place worked
 * out first because both of the latter depend on it. Each then gets the shape of a timer that has
 * hours to bill but no time worked.
 */
import type { Timer } from '#core/records/timer.ts';
import type { Call } from '../../call.ts';
import { isYes } from '../../sentFields.ts';
import { instantOn, ownZone } from '../../zones.ts';
import { companyItems } from '../invoices/companyItems.ts';
import type { InvoiceItemRow } from '../invoices/invoiceRecords.ts';
import { itemPlaces, type Place } from '../invoices/itemPlaces.ts';
import { invoiceOf } from './fixedTime.ts';
import { newTimer } from './newTimer.ts';
import type { ReportFilter } from './reportFilter.ts';

/** Nobody's id: a list of chosen people holds only what they have worked. */
const NOBODY = -1;

/** What waits for an invoice and is no tracked time, as lists of time show it. Only owners get it. */
export function itemsToBill(filter: ReportFilter, call: Call): Timer[] {
  const { me, sent } = call;
  // No member has this id, so choosing people shuts items out, while leaving people out with
  // not_user keeps them.
  if (me.user_role !== 'admin' || !filter.user(NOBODY)) return [];
  const placeOf = itemPlaces(call);
  // An item has a plain day, which is compared as it is, without any zone.
  return companyItems(call)
    .filter((row) => row.date >= filter.start && row.date <= filter.end)
    .filter((row) => isYes(sent.show_invoiced) || !invoiceOf(row, call))
    .map((row) => ({ row, place: placeOf(row) }))
    .filter(({ place }) => filter.project(place.project_id) && filter.client(place.client_id))
    .map(({ row, place }) => itemTimer(row, place, call));
}

/** Some hours to bill at the price of one, and none worked. */
function itemTimer(row: InvoiceItemRow, { project_id, client_id }: Place, call: Call): Timer {
  const { records } = call;
  const project = records.projects.find(({ id }) => id === project_id);
  const client = records.clients.find(({ id }) => id === client_id);
  const task = records.tasks.find(({ id }) => id === row.task_id);
  // Three fields of a stored timer are taken out here and don't reach the answer. The empty
  // creation time is only a filler that is replaced below.
  const { payment_id: _payment, paid_rate: _rate, task_line: _line, ...blank } = newTimer(row.id, 0, '');
  const time = instantOn(ownZone(call), row.date);
  // The blank comes first so that the fields after it win. An item of 3 hours at 50 gets
  // invoice_time 3 and client_rate 50, while its duration stays 0 and its user_rate of 0 keeps it
  // from costing any pay.
  return {
    ...blank,
    is_item: true,
    created_at: time,
    report_at: time,
    task_id: row.task_id,
    task_title: task?.title ?? null,
    task_status: task?.status ?? null,
    task_fixed_price: null,
    task_project_contract_id: null,
    project_id,
    project_name: project?.name ?? null,
    client_id: client?.id ?? null,
    client_name: client?.name ?? null,
    user_id: 0,
    user_rate: 0,
    default_user_rate: null,
    user: { default_user_rate: null },
    client_rate: row.amount,
    default_client_rate: null,
    is_billable: row.is_billable,
    notes: row.description,
    effective_contract_id: null,
    project_contract_id: null,
    contract_type: null,
    contract_name: null,
    contract_amount: null,
    contract_rate: null,
    invoice_id: invoiceOf(row, call)?.invoice_id ?? null,
    invoice_time: row.hours,
    invoice_time_rounded: row.hours,
    time_rounded: 0,
  };
}
