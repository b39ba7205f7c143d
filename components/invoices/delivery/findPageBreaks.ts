/** A part of an invoice that stays on one page. Pixels from the top of the first one. */
export interface PaperPart {
  readonly top: number;
  readonly bottom: number;
  /** Of a line, or of the rows above a group of them; none for what isn't in the list of lines. */
  readonly row?: 'line' | 'head' | undefined;
}

/** What fits on a page, in the pixels of a sheet that is as wide as the document on the screen. */
export const PAGE = { width: 800, height: 1059 };

/** Room that is taken before the first line, and that rows may take on each page. */
const HEADER = 440;
const ROWS = 970;

/** The places of those parts that begin a new page. */
export function findPageBreaks(parts: readonly PaperPart[]): readonly number[] {
  const breaks: number[] = [];
  let rows = HEADER;
  let start = 0;
  for (const [at, { top, bottom, row }] of parts.entries()) {
    if (row) rows += bottom - top + (row === 'head' ? 1 : -1);
    if (rows <= ROWS && bottom - start <= PAGE.height) continue;
    breaks.push(at);
    rows = 0;
    start = top;
  }
  return breaks;
}
