import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';

/** Tells of files that were still being stored when their page ended. */
export const describeLost = (names: readonly string[]) =>
  `Not uploaded before the page was closed, please attach again: ${names.map(withoutDirectionMarks).join(', ')}`;
