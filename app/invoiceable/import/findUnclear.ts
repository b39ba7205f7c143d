import type { ImportRow } from './importRow.ts';
import { IN_PART, ONE_OF_SEVERAL } from './read/matchNames.ts';

/** What to look at in a row, though it can be imported: names that fit nothing, several things or badly, and cells that can't be read. */
export function findUnclear(row: ImportRow): readonly string[] {
  return [
    ...doubtsOf('user', row.userConfidence),
    ...(row.rawProject !== null && !row.matchedProject ? ['Project not found'] : []),
    ...doubtsOf('project', row.projectConfidence),
    ...(row.rawTask !== null && !row.matchedTask ? ['Task not found'] : []),
    ...doubtsOf('task', row.taskConfidence),
    ...row.unclear,
  ];
}

function doubtsOf(what: string, confidence: number): readonly string[] {
  if (confidence === ONE_OF_SEVERAL) return [`Several ${what}s fit`];
  return confidence === IN_PART ? [`Is it this ${what}?`] : [];
}
