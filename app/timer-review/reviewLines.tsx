import { ClientMark } from '#components/clients/ClientMark.tsx';
import type { Timer } from '#core/records/timer.ts';
import type { ContractProgress } from '#core/services/timerLists.ts';
import type { WideLine } from '#ui/lists/DataTable.tsx';
import { ContractGroupHeader } from './ContractGroupHeader.tsx';
import type { ClientGroup } from './groupTimersByClientAndContract.ts';

/** The timers under their clients and contracts; `progress` is by contract id. */
export function reviewLines(
  groups: readonly ClientGroup[],
  progress: Readonly<Record<string, ContractProgress>> | undefined,
): readonly (Timer | WideLine)[] {
  return groups.flatMap((group) => [
    { id: `client ${group.clientId}`, wide: <ClientHead group={group} /> },
    ...group.contracts.flatMap(({ contractId, timers, ...contract }): readonly (Timer | WideLine)[] => {
      const key = `${group.clientId} ${contractId}`;
      const head = <ContractGroupHeader {...contract} progress={progress?.[contractId ?? '']} />;
      const lines = [{ id: `contract ${key}`, wide: head, className: 'bg-canvas' }, ...timers];
      if (timers.length > 0) return lines;
      return [...lines, { id: `empty ${key}`, wide: 'No activity in this period.', className: 'text-ink-3' }];
    }),
  ]);
}

function ClientHead({ group: { color, name } }: { readonly group: ClientGroup }) {
  return (
    <h2 className="flex items-center gap-2 text-14 font-semibold text-ink">
      <ClientMark color={color ?? null} isRound />
      {name}
    </h2>
  );
}
