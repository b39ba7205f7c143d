import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import type { ContractRow, DefaultStep } from './contractRecords.ts';

/** A default, then those that it replaced, newest first: each holds from its day until that of the one before it. */
export const defaultSteps = (row: ContractRow): readonly DefaultStep[] =>
  row.default_steps ?? [{ contract_id: row.id }];

/** Makes a contract its owner's default from a day on, today or another. Making the former one it again takes that back. */
export function makeDefault(row: ContractRow, since: string, today: string, { contracts }: Records): ContractRow {
  if (row.is_default) return row;
  const replaced = contracts.find((other) => other.is_default && isOfSameOwner(other, row));
  const others = replaced ? defaultSteps(replaced) : [];
  const isBack = others[1]?.contract_id === row.id;
  if (replaced) {
    const former_default = isBack ? { until: today, since: others[0]!.since } : undefined;
    change(contracts, replaced, { is_default: false, default_steps: undefined, former_default });
  }
  const { former_default } = row;
  // Turned off or taken back by a slip and on again, it holds since when it did.
  const first = former_default?.until === today ? former_default.since : since;
  return change(contracts, row, {
    is_default: true,
    default_steps: isBack ? others.slice(1) : [{ contract_id: row.id, since: first }, ...others],
    former_default: undefined,
  });
}

/** Ends that a contract is a default. Answers with the one that it had replaced, which is the default again. */
export function endDefault(row: ContractRow, today: string, { contracts }: Records): ContractRow | undefined {
  const [step, ...others] = defaultSteps(row);
  const former_default = { until: today, since: step!.since };
  change(contracts, row, { is_default: false, default_steps: undefined, former_default });
  const former = contracts.find(({ id }) => id === others[0]?.contract_id);
  return former && change(contracts, former, { is_default: true, default_steps: others });
}

/** Takes a contract that is being deleted out of those that others have replaced. */
export function forgetDefault({ id }: ContractRow, { contracts }: Records): void {
  editSteps(id, contracts, (steps) =>
    steps
      .filter((step) => step.contract_id !== id)
      .filter((step, place, left) => step.contract_id !== left[place + 1]?.contract_id),
  );
}

/** Lets the default follow the first day of its contract, where it held from there. */
export function moveDefault(row: ContractRow, from: string, { contracts }: Records): void {
  const since = row.rates[0]!.start_date;
  editSteps(row.id, contracts, (steps) =>
    steps.map((step) => (step.contract_id === row.id && step.since === from ? { ...step, since } : step)),
  );
}

function editSteps(
  id: ContractRow['id'],
  contracts: ContractRow[],
  edit: (steps: readonly DefaultStep[]) => readonly DefaultStep[],
): void {
  const row = contracts.find(({ default_steps }) => default_steps?.some((step) => step.contract_id === id));
  if (row) change(contracts, row, { default_steps: edit(row.default_steps!) });
}

const isOfSameOwner = (one: ContractRow, other: ContractRow) =>
  !one.deleted_at && one.project_id === other.project_id && one.client_id === other.client_id;
