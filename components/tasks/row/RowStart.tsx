import type { ListedTask } from '#core/store/state.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { useIsGuest } from '../../people/useIsGuest.ts';
import { RestoreButton } from '../controls/RestoreButton.tsx';
import { PlanStar } from '../star/PlanStar.tsx';

interface RowStartProps {
  readonly task: ListedTask;
  readonly isSelected: boolean;
  /** Given while tasks are being selected. */
  readonly onSelect: (() => void) | undefined;
}

/** In front of a row: the star of the day's plan, or a tick box while tasks are being selected. */
export function RowStart({ task, isSelected, onSelect }: RowStartProps) {
  const isGuest = useIsGuest();
  if (onSelect) {
    return (
      <input
        type="checkbox"
        className="tlm-checkbox"
        aria-label={rowLabel('Select', task.title)}
        checked={isSelected}
        onChange={nothing}
        // A pointer's click counts as one on the row. Those of the keyboard have no number.
        onClick={(event) => event.detail === 0 && (event.stopPropagation(), onSelect())}
      />
    );
  }
  if (isGuest) return null;
  return task.deleted_at ? <RestoreButton task={task} /> : <PlanStar task={task} />;
}

function nothing(): void {}
