/*
 * Prices reported time by the contracts that cover it and tells an owner which contracts could go
 * on an invoice. The company's contracts are narrowed to those that the timers use or the filter
 * lets in, then priced once into a map by id. Timers and listed contracts both take their amounts
 * from that map, so the two agree. Anybody but an owner gets the timers back untouched, with
 * nothing about contracts.
 */
import type { Contract } from '#core/records/contract.ts';
import type { Timer } from '#core/records/timer.ts';
import type { Call } from '../../call.ts';
import { companyContracts, companyToday, contractLimit, contractReader } from '../contracts/contracts.ts';
import { contractPrice, hasBegun, isRetainer } from '../invoices/contractPrice.ts';
import type { ReportFilter } from './reportFilter.ts';

/** What owners need to bill these timers: the contracts of the chosen clients and projects, with or without time. */
export function billingOf(timers: readonly Timer[], filter: ReportFilter, call: Call): object {
  if (call.me.user_role !== 'admin') return { timers, contracts: [], contract_meta: {}, contract_progress: {} };
  const used = new Set(timers.map((timer) => timer.effective_contract_id));
  const rows = new Map(companyContracts(call).map((row) => [row.id, row]));
  const today = companyToday(call);
  // Days compare as text, so an open end of "9999" gives way to today.
  const lastDay = filter.end < today ? filter.end : today;
  // A contract that some timer uses stays in even when it has ended or its client is filtered out,
  // since that timer still needs its price.
  const contracts = [...rows.values()]
    .map(contractReader(call, lastDay < today ? lastDay : undefined))
    .filter((contract) => used.has(contract.id) || isInScope(contract, filter, call));
  const prices = new Map(contracts.map(({ id }) => [id, contractPrice(rows.get(id)!, filter, call)]));
  const priceOf = (id: number | null) => (id === null ? undefined : prices.get(id));
  const isByHour = (timer: Timer) => timer.contract_type === 'hourly';
  const covering = new Set(timers.flatMap((timer) => (isByHour(timer) ? [] : [timer.effective_contract_id])));
  const isListed = ({ id, type }: Contract) => {
    const row = rows.get(id)!;
    if (covering.has(id)) return true;
    if (!isRetainer(row)) return type !== 'hourly';
    // Without time it is there for a month that is due, and in the last one also once that is billed.
    const { month, billed } = priceOf(id) ?? {};
    // Months compare as text: with a last day of 2026-08-05, a billed month 2026-07 drops out and
    // a billed 2026-08 stays.
    return !!month && hasBegun(month, row) && (!billed || month >= lastDay.slice(0, 7));
  };
  return {
    // Whatever a contract cost on a timer's day: this is what the next invoice bills.
    timers: timers.map((timer) => {
      if (isByHour(timer)) return timer;
      const price = priceOf(timer.effective_contract_id);
      // The week in which a weekly retainer begins costs nothing, unless that is on a Monday.
      const isFree = !price && timer.contract_type === 'retainer' && (timer.contract_amount ?? 0) > 0;
      return { ...timer, contract_amount: price?.amount ?? (isFree ? 0 : null), ...(isFree && { client_rate: 0 }) };
    }),
    contracts: contracts.filter(isListed).map((contract) => ({
      id: contract.id,
      type: priceOf(contract.id)?.month ? 'retainer' : contract.type,
      name: contract.name,
      amount: priceOf(contract.id)?.amount ?? null,
      rate: contract.rate,
      client_name: contract.client_name,
      project_name: contract.project_name,
      project_id: contract.project_id,
      client_id: contract.client_id,
      invoiced_invoice_id: priceOf(contract.id)?.billed?.invoice_id ?? null,
    })),
    contract_meta: Object.fromEntries(contracts.map((contract) => [contract.id, contract])),
    contract_progress: Object.fromEntries(contracts.flatMap((contract) => progress(contract))),
  };
}

function isInScope(contract: Contract, filter: ReportFilter, { records }: Call): boolean {
  // A contract for a whole client holds for each of its projects and for time without one, which
  // null stands for. One match is enough.
  const projects = contract.project_id
    ? [contract.project_id]
    : [null, ...records.projects.filter((row) => row.client_id === contract.client_id).map(({ id }) => id)];
  // No status counts as active, and no start date as begun long ago.
  return (
    (!contract.status || contract.status === 'active') &&
    (contract.start_date ?? '') <= filter.end &&
    filter.client(contract.client_id) &&
    projects.some((id) => filter.project(id))
  );
}

function progress(contract: Contract): [number, object][] {
  const { limit, used, unit } = contractLimit(contract);
  // Without a limit, or with one of 0, there is no entry, which also keeps the division below from
  // dividing by zero.
  if (!limit) return [];
  // 8.75 of 8 hours comes to 109 percent and is capped at 100. Exactly 90 is still a warning, and
  // exactly 60 a success.
  const pct = Math.min(Math.round((used / limit) * 100), 100);
  const label = unit === '$' ? `$${used} of $${limit}` : `${used} of ${limit} hrs`;
  return [[contract.id, { color: pct > 90 ? 'danger' : pct > 60 ? 'warning' : 'success', label, pct }]];
}
