/*
 * Turns the ids of a billing request into the timers, items and contract prices that an invoice
 * can be made of, or throws at the first thing that stands against it. Entries are looked up and
 * checked first, then whether each group's timers still belong to its contract, and last the
 * prices of the contracts. Nothing is changed here, so a refused request leaves no trace in the
 * records.
 */
import { type Call, found, invalid, Refusal } from '../../call.ts';
import type { ContractRow } from '../contracts/contractRecords.ts';
import { companyContracts } from '../contracts/contracts.ts';
import { invoiceOf } from '../time/fixedTime.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { visibleTimers } from '../time/timers.ts';
import { timerTerms } from '../time/timerTerms.ts';
import { companyItems } from './companyItems.ts';
import { contractPrice, hasBegun } from './contractPrice.ts';
import type { InvoiceItemRow } from './invoiceRecords.ts';

interface ChosenContract {
  readonly contract: ContractRow;
  readonly amount: number;
  readonly month: string | null;
}

export interface ChosenToBill {
  readonly timers: readonly TimerRow[];
  readonly items: readonly InvoiceItemRow[];
  /** Those with a price of their own. */
  readonly contracts: readonly ChosenContract[];
}

interface Group {
  readonly contract_id: number;
  readonly timer_ids: readonly number[];
}

/** What a request wants to bill. It is refused whole when a part no longer exists or is billed already. */
export function chosenToBill(call: Call): ChosenToBill {
  const { sent, records } = call;
  // Wrapping and flattening lets a field be missing, a single value or a list: nothing gives [], 5
  // gives [5], and [5, 6] stays as it is.
  const groups = [sent.contract_groups ?? []].flat().map(readGroup);
  // Timers and items share one set of ids, and an id that is sent both by itself and in a group
  // counts once.
  const ids = new Set([...[sent.timers ?? []].flat().map(Number), ...groups.flatMap((group) => group.timer_ids)]);
  if (new Set(groups.map((group) => group.contract_id)).size < groups.length) {
    throw invalid({ contract_groups: ['A contract can be billed once.'] });
  }
  // A group without any time is enough, as a contract may have a price of its own to bill.
  if (ids.size + groups.length === 0) throw invalid({ timers: ['Choose time or contracts to bill.'] });

  const timers = visibleTimers(call).filter((row) => ids.has(row.id));
  const items = companyItems(call).filter((row) => ids.has(row.id));
  // Each id must have been found as one or the other. This count relies on timers and items never
  // sharing an id.
  if (timers.length + items.length < ids.size) {
    throw new Refusal(404, 'Some of these entries no longer exist. Load the list again.');
  }
  const running = timers.find((row) => row.status === 'running');
  if (running) throw new Refusal(409, `Timer ${running.id} is still running.`);
  refuseBilled([...timers, ...items], call);

  for (const { contract_id, timer_ids } of groups) {
    // Compared with the contract that the timer's terms give now, not with the one it had when the
    // list was loaded.
    const isElsewhere = (row: TimerRow) =>
      timer_ids.includes(row.id) && timerTerms(row, records).contract?.id !== contract_id;
    const moved = timers.find(isElsewhere);
    if (moved) throw new Refusal(409, `Timer ${moved.id} belongs to another contract by now. Load the list again.`);
  }
  return { timers, items, contracts: groups.flatMap((group) => chosenContract(group, call)) };
}

/**
 * A missing contract_id becomes NaN, which equals no contract's id.
 */
function readGroup(sent: unknown): Group {
  const { contract_id, timer_ids } = (sent ?? {}) as Partial<Record<keyof Group, unknown>>;
  return { contract_id: Number(contract_id), timer_ids: [timer_ids ?? []].flat().map(Number) };
}

function refuseBilled(rows: readonly (TimerRow | InvoiceItemRow)[], call: Call): void {
  // Unbilled rows drop out, and the rest give one number each: of three entries, two on invoice
  // 1001 read "2 of these 3 entries are billed already, on invoice 1001".
  const numbers = rows.flatMap((row) => invoiceOf(row, call)?.invoice_id ?? []);
  if (numbers.length === 0) return;
  const [one, ...others] = new Set(numbers);
  const where = others.length > 0 ? `invoices ${[one, ...others].join(', ')}` : `invoice ${one}`;
  const what = rows.length === 1 ? 'This entry is' : `${numbers.length} of these ${rows.length} entries are`;
  throw new Refusal(409, `${what} billed already, on ${where}. Load the list again.`);
}

/**
 * Gives a list of one or none, so that flatMap leaves out contracts without a price of their own;
 * their time is billed by its entries.
 */
function chosenContract({ contract_id, timer_ids }: Group, call: Call): ChosenContract[] {
  const contract = found(
    companyContracts(call).find((row) => row.id === contract_id),
    'Contract',
  );
  const period = { start: String(call.sent.start ?? ''), end: String(call.sent.end ?? '') };
  const price = contractPrice(contract, period, call);
  const name = contract.name ? `"${contract.name}"` : 'This contract';
  // Without time there must be a price, and its month must have begun for this contract.
  if (timer_ids.length === 0 && !(price && hasBegun(price.month, contract)))
    throw new Refusal(409, `${name} has no time to bill.`);
  if (!price) return [];
  if (price.billed) {
    const what = price.month ? `${name} for ${price.month}` : name;
    throw new Refusal(409, `${what} is billed already, on invoice ${price.billed.invoice_id}. Load the list again.`);
  }
  return [{ contract, amount: price.amount, month: price.month }];
}
