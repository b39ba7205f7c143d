import type { ListedTask } from '#core/store/state.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { BulkEditBar, type OfferedContract } from './BulkEditBar.tsx';
import { SelectAll } from './SelectAll.tsx';
import type { BulkSelection } from './useBulkSelection.ts';

interface BulkSelectionBarProps {
  readonly selection: BulkSelection;
  /** All that are loaded, with their sub-tasks. */
  readonly tasks: readonly ListedTask[];
  /** How many more there are, on further pages. */
  readonly unloaded?: number;
  readonly isProjectsPage: boolean;
  readonly contracts?: readonly OfferedContract[];
}

/** Selects all tasks of a list, and changes those that are selected. Nothing while none are to be selected. */
export function BulkSelectionBar({ selection, tasks, unloaded = 0, ...bar }: BulkSelectionBarProps) {
  const { isSelecting, selectedTasks, setSelectedTasks } = selection;
  const statusLists = useSelect('statusLists', (all) => all);
  if (!isSelecting) return null;
  return (
    <BulkEditBar {...bar} selectedTasks={selectedTasks} statusLists={statusLists}>
      <SelectAll selectedTasks={selectedTasks} tasks={tasks} unloaded={unloaded} onSelect={setSelectedTasks} />
    </BulkEditBar>
  );
}
