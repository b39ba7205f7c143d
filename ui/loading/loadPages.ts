import type { ServiceFailure, ServiceResult, ServiceSuccess } from '#core/records/result.ts';
import { addMissing, type Identified } from '#core/store/lists.ts';

/** Where a page begins: some servers count pages, others rows. */
export interface Place {
  /** From 1. */
  readonly page: number;
  /** How many rows came before it. */
  readonly offset: number;
  /** How many of its first rows may be in view already. Where they are many, the page should be longer by them. */
  readonly overlap: number;
}

export type PageSender<T extends object> = (place: Place, signal: AbortSignal) => Promise<ServiceResult<T>>;

/** Finds the rows in an answer. Where the server doesn't say whether there are more, the list ends with an empty page. */
export type PageReader<T extends object, Row> = (answer: ServiceSuccess<T>, place: Place) => Page<Row>;

/** Whether the server has a row of those in view before the next page. None while that changes: a save is on its way. */
export type IsCounted<Row> = (row: Row) => boolean | undefined;

interface Page<Row> {
  readonly rows: readonly Row[];
  readonly hasMore?: boolean;
}

export const hasPageAfter = ({ rows, hasMore }: Page<unknown>) => rows.length > 0 && hasMore !== false;

interface LoadedPages<T extends object, Row> {
  readonly success: true;
  /** Those that were not there before. */
  readonly added: readonly Row[];
  /** How many came twice, since the order had moved between two pages: the server counts them twice as well. */
  readonly repeated: number;
  readonly pages: number;
  readonly hasMore: boolean;
  readonly latest: ServiceSuccess<T>;
}

interface Wanted<Row> {
  /** How many pages are to be there. */
  readonly pages: number;
  /** Those that are there already. */
  readonly after?: {
    readonly pages: number;
    readonly repeated: number;
    readonly rows: readonly Row[];
  };
  readonly isCounted: IsCounted<Row>;
}

/** Loads one page after the other. When one of them fails, none counts. */
export async function loadPages<T extends object, Row extends Identified>(
  send: PageSender<T>,
  read: PageReader<T, Row>,
  signal: AbortSignal,
  { pages: wanted, after = { pages: 0, repeated: 0, rows: [] }, isCounted }: Wanted<Row>,
): Promise<LoadedPages<T, Row> | ServiceFailure> {
  let { pages, repeated, rows } = after;
  const uncounted = after.rows.filter((row) => isCounted(row) === false).length;
  for (;;) {
    const overlap = rows.filter((row) => isCounted(row) === undefined).length;
    const place = { page: pages + 1, offset: rows.length - uncounted - overlap + repeated, overlap };
    const answer = await send(place, signal);
    if (!answer.success) return answer;
    if (signal.aborted) return { success: false };
    const page = read(answer, place);
    const joined = addMissing(rows, page.rows);
    repeated += Math.max(0, rows.length + page.rows.length - joined.length - overlap);
    rows = joined;
    pages++;
    const hasMore = hasPageAfter(page);
    if (hasMore && pages < wanted) continue;
    return { success: true, added: rows.slice(after.rows.length), repeated, pages, hasMore, latest: answer };
  }
}
