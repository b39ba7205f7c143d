import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';

/** Tells of files that are not stored: their page ended too early, or the server didn't take them. */
export const describeLost = (names: readonly string[]) =>
  `Not uploaded, please attach again: ${names.map(withoutDirectionMarks).join(', ')}`;
