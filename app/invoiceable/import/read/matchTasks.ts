import type { Project } from '#core/records/project.ts';
import type { TaskChoices } from '../importRow.ts';
import { nameFinder } from './matchNames.ts';
import type { ReadRow } from './readImportRows.ts';

/** Finds the tasks that the rows name, among those of their projects. Where these are missing the row says so. */
export function matchTasks(rows: readonly ReadRow[], tasks: TaskChoices): readonly ReadRow[] {
  const finders = new Map([...tasks].map(([project, list]) => [project, nameFinder(list, ({ title }) => [title])]));
  return rows.map((row) => {
    const { rawTask, matchedProject, unclear } = row.read;
    if (!rawTask || !matchedProject) return row;
    const find = finders.get(matchedProject.id);
    if (!find) return { ...row, read: { ...row.read, unclear: [...unclear, 'Tasks not loaded'] } };
    const { item, confidence } = find(rawTask);
    return { ...row, read: { ...row.read, matchedTask: item, taskConfidence: confidence } };
  });
}

/** Whose tasks the rows need. */
export function projectsOf(rows: readonly ReadRow[]): readonly Project[] {
  return [...new Set(rows.flatMap(({ read }) => read.matchedProject ?? []))];
}
