/*
 * Decides whether a row can be imported: `isComplete` holds just when `findProblems` names
 * nothing.
 */
import type { ImportRow } from './importRow.ts';

/** Why a row can't be imported. */
export function findProblems({ parsedDate, matchedUser, hours }: ImportRow): readonly string[] {
  // `!(hours > 0)` also catches NaN, which `hours <= 0` would let through.
  return [!parsedDate && 'Invalid date', !matchedUser && 'No user', !(hours > 0) && 'No hours'].filter(
    (problem) => problem !== false,
  );
}

export const isComplete = (row: ImportRow): boolean => findProblems(row).length === 0;
