import { useCallback, useMemo, useState } from 'react';
import type { Task } from '#core/records/task.ts';
import { useEditedTasks } from '#core/tasks/useEditedTask.ts';
import { assignTaskSections, sectionOf, type TaskSection } from './taskSections.ts';
import type { TaskPages } from './useTaskPages.ts';

export interface PlacedSections {
  readonly sectionOf: (task: Task) => TaskSection;
  /** Over all pages, as the server counts them; none where it says nothing. */
  readonly counts: { readonly [Section in TaskSection]?: number | undefined };
}

/**
 * The section of each task as it was when the list was loaded: it stays there while it is changed, until the whole list is
 * loaded again.
 */
export function useTaskSections({ tasks, answer, loads }: TaskPages): PlacedSections {
  const edited = useEditedTasks(tasks);
  const [placed, setPlaced] = useState({ answer, loads, sections: assignTaskSections(edited) });
  if (placed.answer !== answer) {
    const before = placed.loads === loads ? placed.sections : undefined;
    setPlaced({ answer, loads, sections: assignTaskSections(edited, before) });
  }
  const { sections } = placed;
  return {
    sectionOf: useCallback((task) => sections.get(task.id) ?? sectionOf(task), [sections]),
    counts: useMemo(
      () => ({
        inProgress: answer?.in_progress_count,
        notStarted: answer?.not_started_count,
        hold: answer?.hold_count,
      }),
      [answer],
    ),
  };
}
