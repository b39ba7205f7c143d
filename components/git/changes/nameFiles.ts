/*
 * Shortens a list of paths for a message: five paths with `most` 3 give "a, b, c and 2 more".
 */
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';

/** "a, b and 3 more" */
export function nameFiles(paths: readonly string[], most: number): string {
  const more = paths.length - most;
  const names = withoutDirectionMarks(paths.slice(0, most).join(', '));
  return more > 0 ? `${names} and ${more} more` : names;
}
