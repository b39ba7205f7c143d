import type { Records } from '../../records.ts';
import { nextId } from '../../rows.ts';
import type { ContractRow } from './contractRecords.ts';

/** Adds contracts like the demo's beside them, until there are so many. No tracked time moves to them. */
export function addContracts(records: Records, count: number): void {
  const { contracts } = records;
  const examples = contracts.filter((row) => row.status === 'active' && !row.deleted_at);
  const firstId = nextId(contracts);
  let rateId = nextId(contracts.flatMap(({ rates }) => rates));
  const added = Array.from({ length: Math.max(0, count - contracts.length) }, (_, index): ContractRow => {
    const example = examples[index % examples.length]!;
    const rates = example.rates.map((rate) => ({ ...rate, id: rateId++ }));
    return { ...example, id: firstId + index, name: `${example.name} (${index + 1})`, is_default: false, rates };
  });
  records.contracts = [...contracts, ...added];
}
