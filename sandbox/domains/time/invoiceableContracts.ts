import type { Contract } from '#core/records/contract.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import type { Timer } from '#core/records/timer.ts';
import type { Call } from '../../call.ts';
import { companyContracts, contractLimit, contractRecord } from '../contracts/contracts.ts';
import { invoiceLines } from '../invoices/invoiceLines.ts';
import { invoiceOf } from './fixedTime.ts';
import type { ReportFilter } from './reportFilter.ts';

/** What owners need to bill these timers: the contracts of the chosen clients and projects, with or without time. */
export function billingOf(timers: readonly Timer[], filter: ReportFilter, call: Call): object {
  if (call.me.user_role !== 'admin') {
    return { contracts: [], contract_meta: {}, contract_progress: {}, voided_amount: 0 };
  }
  const used = new Set(timers.map((timer) => timer.effective_contract_id));
  const contracts = companyContracts(call)
    .map((row) => contractRecord(row, call))
    .filter((contract) => used.has(contract.id) || isInScope(contract, filter, call));
  return {
    contracts: contracts
      .filter(({ type }) => type !== 'hourly')
      .map((contract) => ({
        id: contract.id,
        type: contract.type,
        name: contract.name,
        amount: contract.amount,
        rate: contract.rate,
        client_name: contract.client_name,
        project_name: contract.project_name,
        project_id: contract.project_id,
        client_id: contract.client_id,
        invoiced_invoice_id: invoiceOfPrice(contract, filter, call),
      })),
    contract_meta: Object.fromEntries(contracts.map((contract) => [contract.id, contract])),
    contract_progress: Object.fromEntries(contracts.flatMap((contract) => progress(contract))),
    voided_amount: voidedAmount(timers, call),
  };
}

function isInScope(contract: Contract, filter: ReportFilter, { records }: Call): boolean {
  const projects = contract.project_id
    ? [contract.project_id]
    : [null, ...records.projects.filter((row) => row.client_id === contract.client_id).map(({ id }) => id)];
  return (
    (!contract.status || contract.status === 'active') &&
    (contract.start_date ?? '') <= filter.end &&
    filter.client(contract.client_id) &&
    projects.some((id) => filter.project(id))
  );
}

/** The invoice that already bills a contract's price: a retainer's that of the period, as it has one each month. */
function invoiceOfPrice({ id, type }: Contract, { start, end }: ReportFilter, call: Call): InvoiceNumber | null {
  const { records, me } = call;
  const invoice = records.invoices.findLast(
    (row) =>
      row.from_company_id === me.company_id &&
      row.status !== 'voided' &&
      (type !== 'retainer' || ((row.start_date ?? '') <= end && (row.end_date ?? '9999') >= start)) &&
      invoiceLines(row.invoice_id, records).some((line) => line.contract_id === id && line.contract_amount),
  );
  return invoice?.invoice_id ?? null;
}

function progress(contract: Contract): [number, object][] {
  const { limit, used, unit } = contractLimit(contract);
  if (!limit) return [];
  const pct = Math.min(Math.round((used / limit) * 100), 100);
  const label = unit === '$' ? `$${used} of $${limit}` : `${used} of ${limit} hrs`;
  return [[contract.id, { color: pct > 90 ? 'danger' : pct > 60 ? 'warning' : 'success', label, pct }]];
}

/** Time on voided invoices waits again. This is how much of the hourly total it makes up. */
function voidedAmount(timers: readonly Timer[], call: Call): number {
  const cents = timers
    .filter((timer) => timer.invoice_id && !invoiceOf(timer, call) && timer.is_billable)
    .filter((timer) => (timer.contract_type ?? 'hourly') === 'hourly')
    .map((timer) => (timer.client_rate ?? 0) * (timer.invoice_time_rounded ?? 0) * 100);
  return Math.round(cents.reduce((sum, amount) => sum + amount, 0)) / 100;
}
