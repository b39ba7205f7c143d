import type { ImportRow } from './importRow.ts';

/** What to look at in a row, though it can be imported: names that fit nothing or several things, and cells that can't be read. */
export function findUnclear(row: ImportRow): readonly string[] {
  const isShared = (confidence: number) => confidence > 0 && confidence < 0.7;
  return [
    isShared(row.userConfidence) && 'Several users fit',
    row.rawProject !== null && !row.matchedProject && 'Project not found',
    isShared(row.projectConfidence) && 'Several projects fit',
    row.rawTask !== null && !row.matchedTask && 'Task not found',
    isShared(row.taskConfidence) && 'Several tasks fit',
    ...row.unclear,
  ].filter((text) => text !== false);
}
