import type { ImportRow } from './importRow.ts';
import { IN_PART, ONE_OF_SEVERAL } from './read/matchNames.ts';

/** What to look at in a row, though it can be imported: names that fit nothing, several things or badly, and cells that can't be read. */
export const findUnclear = (row: ImportRow): readonly string[] => [
  ...doubtsByChoice(row).flatMap(([, doubts]) => doubts),
  ...row.unclear,
];

/** The choice of a row to look at first. */
export const findDoubtfulChoice = (row: ImportRow) =>
  doubtsByChoice(row).find(([, doubts]) => doubts.length > 0)?.[0] ?? 'matchedUser';

function doubtsByChoice(row: ImportRow) {
  const noProject = row.rawProject !== null && !row.matchedProject;
  const noTask = row.rawTask !== null && !row.matchedTask;
  return [
    ['matchedUser', doubtsOf('user', row.userConfidence)],
    ['matchedProject', [...(noProject ? ['Project not found'] : []), ...doubtsOf('project', row.projectConfidence)]],
    ['matchedTask', [...(noTask ? ['Task not found'] : []), ...doubtsOf('task', row.taskConfidence)]],
  ] as const;
}

function doubtsOf(what: string, confidence: number): readonly string[] {
  if (confidence === ONE_OF_SEVERAL) return [`Several ${what}s fit`];
  return confidence === IN_PART ? [`Is it this ${what}?`] : [];
}
