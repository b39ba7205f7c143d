/** A part of an invoice that stays on one page. Pixels from the top of the first one. */
export interface PaperPart {
  readonly top: number;
  readonly bottom: number;
  /** It stays on one page with the next part, as a head with its first line. */
  readonly isKept?: boolean;
}

/** The room within the margins of letter paper, in pixels. */
export const PAGE = { width: 740, height: 979 };

/** The places of those parts that begin a new page. */
export function findPageBreaks(parts: readonly PaperPart[]): readonly number[] {
  const breaks: number[] = [];
  let first = 0;
  let start = 0;
  for (let at = 0; at < parts.length; at++) {
    if (parts[at]!.bottom - start <= PAGE.height) continue;
    const block = parts.slice(0, at).findLastIndex(({ isKept }) => !isKept) + 1;
    if (block > first) at = block;
    breaks.push(at);
    first = at;
    start = parts[at]!.top;
  }
  return breaks;
}
