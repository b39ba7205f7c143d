import type { Timer } from '#core/records/timer.ts';
import type { ClientGroup, ContractEntry } from './groupTimersByClientAndContract.ts';

/** A line of the review's table. */
export type ReviewRow =
  | { readonly kind: 'client'; readonly id: string; readonly group: ClientGroup }
  /** The head of a contract, or what stands in place of its timers. */
  | { readonly kind: 'contract' | 'empty'; readonly id: string; readonly entry: ContractEntry }
  | { readonly kind: 'timer'; readonly id: string; readonly timer: Timer };

export function toReviewRows(groups: readonly ClientGroup[]): readonly ReviewRow[] {
  return groups.flatMap((group) => [
    { kind: 'client', id: `client ${group.clientId}`, group } as const,
    ...group.contracts.flatMap((entry): ReviewRow[] => {
      const key = `${group.clientId} ${entry.contractId}`;
      const head = { kind: 'contract', id: `contract ${key}`, entry } as const;
      if (entry.timers.length === 0) return [head, { kind: 'empty', id: `empty ${key}`, entry }];
      return [head, ...entry.timers.map((timer) => ({ kind: 'timer', id: `timer ${timer.id}`, timer }) as const)];
    }),
  ]);
}
