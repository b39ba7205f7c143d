import { useState } from 'react';
import { useTaskSelection } from '../list/useTaskSelection.ts';

export type BulkSelection = ReturnType<typeof useBulkSelection>;

/** The tasks that are selected to be changed together. Another `list`, whatever names it, begins with none. */
export function useBulkSelection(list = '') {
  const { selectedTasks, setSelectedTasks, rows } = useTaskSelection();
  const [isSelecting, setIsSelecting] = useState(false);
  const [selectedOf, setSelectedOf] = useState(list);
  if (selectedOf !== list) {
    setSelectedOf(list);
    setSelectedTasks([]);
  }
  return {
    isSelecting,
    toggle() {
      setIsSelecting(!isSelecting);
      setSelectedTasks([]);
    },
    selectedTasks,
    setSelectedTasks,
    /** For the `TaskList`; none while no tasks are being selected. */
    rows: isSelecting ? rows : undefined,
  };
}
