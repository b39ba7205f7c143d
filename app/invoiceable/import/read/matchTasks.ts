/*
 * Fills in the tasks of rows whose projects have been matched already. `projectsOf` tells whose
 * tasks are needed, and `matchTasks` then looks for each name only among those of the row's own
 * project.
 */
import type { Project } from '#core/records/project.ts';
import type { TaskChoices } from '../importRow.ts';
import { nameFinder } from './matchNames.ts';
import type { ReadRow } from './readImportRows.ts';

/** Finds the tasks that the rows name, among those of their projects. */
export function matchTasks(rows: readonly ReadRow[], tasks: TaskChoices): readonly ReadRow[] {
  const finders = new Map([...tasks].map(([project, list]) => [project, nameFinder(list, ({ title }) => [title])]));
  return rows.map((row) => {
    const { rawTask, matchedProject } = row.read;
    const find = rawTask && matchedProject && finders.get(matchedProject.id);
    // Without a task name, a project or its list the row stays as it was read.
    if (!find) return row;
    const { item, confidence } = find(rawTask);
    return { ...row, read: { ...row.read, matchedTask: item, taskConfidence: confidence } };
  });
}

/** Whose tasks the rows need. */
export function projectsOf(rows: readonly ReadRow[]): readonly Project['id'][] {
  // The empty array makes `flatMap` drop rows without a project.
  return [...new Set(rows.flatMap(({ read }) => read.matchedProject?.id ?? []))];
}
