import { SelectInput } from '#components/forms/SelectInput.tsx';
import type { ClientGroup } from './groupTimersByClientAndContract.ts';
import { countOf, type useContractMove } from './useContractMove.ts';

interface MoveBarProps {
  readonly groups: readonly ClientGroup[];
  readonly choice: ReturnType<typeof useContractMove>;
}

/** Bills the selected timers to another contract; there when timers are selected and there is more than one. */
export function MoveBar({ groups, choice }: MoveBarProps) {
  const { selected, target, isMoving } = choice;
  const targets = groups.flatMap(({ name: client, contracts }) =>
    contracts.flatMap(({ contract }) => (contract ? [{ client, ...contract }] : [])),
  );
  if (selected.length === 0 || targets.length < 2) return null;
  // It lies over the heads of the columns, so that no row moves away from the pointer that selects.
  return (
    <div className="sticky top-(--app-top-offset) z-1 max-md:mb-2 md:h-0">
      <div role="group" aria-label="Selected timers" className="tlm-notice flex-wrap md:min-h-9.5 md:py-0.5">
        <strong className="font-semibold">{countOf(selected.length)} selected</strong>
        <label htmlFor="move_target" className="sm:ml-4">
          Move to contract:
        </label>
        <SelectInput
          id="move_target"
          size="sm"
          className="w-auto max-w-full sm:max-w-80"
          value={target ?? ''}
          onChange={(event) => choice.choose(Number(event.target.value) || undefined)}
        >
          <option value="">— choose —</option>
          {targets.map(({ id, client, name, project_acronym }) => (
            <option key={id} value={id}>
              {`${client} — ${name ?? ''}${project_acronym ? ` (${project_acronym})` : ''}`}
            </option>
          ))}
        </SelectInput>
        <button type="button" className="tlm-btn btn-primary" disabled={!target || isMoving} onClick={choice.move}>
          {isMoving ? 'Moving…' : 'Move'}
        </button>
        <button type="button" className="tlm-btn btn-ghost" onClick={choice.clear}>
          Clear
        </button>
      </div>
    </div>
  );
}
