import { readAmount } from '#core/lib/money.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Contract } from '#core/records/contract.ts';
import type { ProjectContracts } from '../../contracts/useProjectContracts.ts';

/** The chosen contract, else the default that holds without a choice. */
export function contractInForce(
  { own, ofClient }: ProjectContracts,
  chosen: Contract['id'] | null,
): Contract | undefined {
  const all = [...own, ...ofClient];
  return all.find(({ id }) => sameId(id, chosen)) ?? all.find(({ is_default }) => is_default);
}

/** What a newly chosen contract does to the client's rate, a text as typed: nothing, takes its place, or asks first. */
export function rateStep(contractRate: Contract['rate'] | undefined, clientRate: string): 'keep' | 'take' | 'ask' {
  if (!contractRate) return 'keep';
  const current = readAmount(clientRate) ?? 0;
  if (current === 0) return 'take';
  return current === contractRate ? 'keep' : 'ask'; // also about what is no amount
}
