import { type Contract, type ContractUsage, contractUsage } from '../records/contract.ts';

type Usages = Readonly<Record<string, ContractUsage>>;

const FIGURES = Object.keys(contractUsage.fields) as (keyof ContractUsage)[];

/** How much of a contract is used. */
export const usageOf = (contract: Contract): ContractUsage =>
  Object.fromEntries(FIGURES.map((figure) => [figure, contract[figure]]));

/**
 * What was told of the use of contracts, with what is `loaded` in the place of what stood there as the load began: that is
 * older. What was told since then is newer.
 */
export function withNewerUsage(usages: Usages, before: Usages, loaded: readonly Contract[]): Usages {
  const older = loaded.filter(({ id }) => usages[id] && usages[id] === before[id]);
  if (older.length === 0) return usages;
  return { ...usages, ...Object.fromEntries(older.map((contract) => [contract.id, usageOf(contract)])) };
}
