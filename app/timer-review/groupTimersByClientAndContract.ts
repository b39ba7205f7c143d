import type { Client } from '#core/records/client.ts';
import type { Timer } from '#core/records/timer.ts';
import type { ContractHead } from '#core/services/timerLists.ts';

/** The timers of one contract, or those without any. */
export interface ContractEntry {
  readonly contractId: string | undefined;
  /** None when the server told nothing of the contract. */
  readonly contract: ContractHead | undefined;
  readonly timers: readonly Timer[];
  readonly total_hours: number;
  readonly total_dollars: number;
}

export interface ClientGroup {
  readonly clientId: string | undefined;
  readonly name: string;
  readonly color: string | null | undefined;
  readonly contracts: readonly ContractEntry[];
}

type Payer = Pick<Client, 'id' | 'name' | 'color'>;
type Growing<T> = { -readonly [Key in keyof T]: T[Key] };
type GrowingEntry = Growing<Omit<ContractEntry, 'timers'>> & { readonly timers: Timer[] };

const { compare } = new Intl.Collator();

/** By the names of clients, and there by those of contracts; contracts without time are there as well. */
export function groupTimersByClientAndContract(
  timers: readonly Timer[],
  contracts: Readonly<Record<string, ContractHead>>,
  clients: ReadonlyMap<string, Payer>,
): readonly ClientGroup[] {
  const groups = new Map<string | undefined, { group: ClientGroup; entries: Map<string | undefined, GrowingEntry> }>();

  function entryOf(contractId: string | undefined, timer?: Timer): GrowingEntry {
    const contract = contractId === undefined ? undefined : contracts[contractId];
    const clientId = contract?.client_id || timer?.client_id || undefined;
    let found = groups.get(clientId);
    if (!found) {
      const told = contract?.client_id ? { name: contract.client_name, color: contract.client_color } : undefined;
      const client = (clientId && clients.get(clientId)) || told;
      const group = { clientId, name: client?.name || '(No client)', color: client?.color, contracts: [] };
      found = { group, entries: new Map() };
      groups.set(clientId, found);
    }
    let entry = found.entries.get(contractId);
    if (!entry) {
      entry = { contractId, contract, timers: [], total_hours: 0, total_dollars: 0 };
      found.entries.set(contractId, entry);
    }
    return entry;
  }

  for (const [contractId, { id }] of Object.entries(contracts)) if (id) entryOf(contractId);
  for (const timer of timers) {
    const entry = entryOf(timer.effective_contract_id ? String(timer.effective_contract_id) : undefined, timer);
    const hours = timer.invoice_time_rounded ?? timer.time_rounded ?? 0;
    entry.timers.push(timer);
    entry.total_hours += hours;
    entry.total_dollars += hours * (timer.client_rate ?? 0);
  }

  return [...groups.values()]
    .map(({ group, entries }) => ({
      ...group,
      contracts: [...entries.values()].sort((a, b) => compare(a.contract?.name ?? '', b.contract?.name ?? '')),
    }))
    .sort((a, b) => compare(a.name, b.name));
}
