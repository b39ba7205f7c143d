import type { Contract } from '#core/records/contract.ts';
import type { ClientGroup } from './groupTimersByClientAndContract.ts';

export interface MoveTarget {
  readonly id: Contract['id'];
  /** "Kestrel — Care plan (KES)". */
  readonly text: string;
}

/** The contracts that timers can be moved to, as the list shows them. */
export function moveTargets(groups: readonly ClientGroup[]): readonly MoveTarget[] {
  return groups.flatMap(({ name: client, contracts }) =>
    contracts.flatMap(({ contract }) => {
      if (!contract) return [];
      const { id, name, project_acronym } = contract;
      return [{ id, text: `${client} — ${name ?? ''}${project_acronym ? ` (${project_acronym})` : ''}` }];
    }),
  );
}
