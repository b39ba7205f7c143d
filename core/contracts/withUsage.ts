import type { ContractUsage } from '../records/contract.ts';

/** A contract with what the server has told since of its use; what it left out stays. */
export function withUsage<Used extends object>(contract: Used, usage: ContractUsage | null | undefined): Used {
  if (!usage) return contract;
  const told = Object.entries(usage).filter(([, figure]) => figure !== undefined && figure !== null);
  return { ...contract, ...Object.fromEntries(told) };
}
