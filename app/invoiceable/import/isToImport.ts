import type { ReviewRow } from '#components/imports/review/reviewRows.ts';
import { isComplete } from './findProblems.ts';
import type { ImportRow } from './importRow.ts';

/** Whether a row will be imported. Those that are `present` already stay out unless somebody has chosen them. */
export const isToImport = (
  { id, data }: Pick<ReviewRow<ImportRow>, 'id' | 'data'>,
  present: ReadonlySet<ReviewRow['id']>,
): boolean => isComplete(data) && (data.isWantedAgain || !present.has(id));
