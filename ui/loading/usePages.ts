import { useCallback, useLayoutEffect, useMemo, useRef, useState } from 'react';
import type { ServiceSuccess } from '#core/records/result.ts';
import { addMissing, type Identified } from '#core/store/lists.ts';
import { useReconnect } from '../hooks/useReconnect.ts';
import { failureText } from './failureText.ts';
import { hasPageAfter, type IsCounted, loadPages, type PageReader, type PageSender } from './loadPages.ts';
import { useLatestAnswer } from './useLatestAnswer.ts';
import type { LoadState } from './useRequest.ts';

/** What `MoreRows` draws. */
export interface MoreState {
  readonly isLoading: boolean;
  readonly failure?: string;
  /** Nothing is on its way, and the last attempt did not fail: it can be loaded without being asked for. */
  readonly isReady: boolean;
  readonly load: () => Promise<void>;
}

export interface Pages<T extends object, Row> extends LoadState<readonly Row[]> {
  /** The rows of the last key, until those of the present one are there. */
  readonly previous?: readonly Row[];
  /** The last page's answer, for what it says of the whole list. */
  readonly latest?: ServiceSuccess<T>;
  /** How often the list was loaded from its beginning. */
  readonly loads: number;
  /** As that of `useRequest`. */
  readonly change: (edit: (rows: readonly Row[]) => readonly Row[]) => void;
  /** The next page; none after the last. */
  readonly more?: MoreState;
}

/** Where the rows live when others change them too, such as a list of the store. Keep the setter the same. */
type RowsElsewhere<Row> = readonly [
  rows: readonly Row[],
  setRows: (update: (now: readonly Row[]) => readonly Row[]) => void,
];

interface Held<T extends object> {
  readonly key: string | undefined;
  readonly pages: number;
  readonly repeated: number;
  readonly hasMore: boolean;
  readonly latest: ServiceSuccess<T>;
}

type Part = 'pages' | 'more';

interface PagesOptions<T extends object, Row> {
  /**
   * Where the server counts rows: whether it has one of those in view before the next page. Not one that was added by hand,
   * nor one that stays in view though it fits the list no more.
   */
  readonly isCounted?: IsCounted<Row>;
  /** The first page, where it is in hand: then nothing is asked for at first. Rows that live elsewhere are there already. */
  readonly first?: ServiceSuccess<T> | undefined;
}

/** `useRequest` for a list that comes page by page. `reload` brings all pages up to date that are there, at once. */
export function usePages<T extends object, Row extends Identified>(
  key: string | undefined,
  send: PageSender<T>,
  read: PageReader<T, Row>,
  elsewhere?: RowsElsewhere<Row>,
  { isCounted = () => true, first }: PagesOptions<T, Row> = {},
): Pages<T, Row> {
  const [firstPage] = useState(() => first && read(first, { page: 1, offset: 0, overlap: 0 }));
  const own = useState<readonly Row[]>(firstPage?.rows ?? []);
  const [rows, setRows] = elsewhere ?? own;
  const [held, setHeld] = useState<Held<T> | undefined>(
    first && firstPage && { key, pages: 1, repeated: 0, hasMore: hasPageAfter(firstPage), latest: first },
  );
  const [loads, setLoads] = useState(0);
  const [pending, setPending] = useState<Part | undefined>(first ? undefined : 'pages');
  const [failure, setFailure] = useState<{ readonly of: Part; readonly text: string }>();
  const [shownKey, setShownKey] = useState(key);
  if (shownKey !== key) {
    setShownKey(key);
    setPending('pages');
    setFailure(undefined);
  }
  const current = held?.key === key ? held : undefined;

  const { ask, outdate } = useLatestAnswer(
    key,
    (signal, part: Part = 'pages') =>
      part === 'more' && current
        ? loadPages(send, read, signal, {
            pages: current.pages + 1,
            after: { ...current, rows },
            isCounted,
          })
        : loadPages(send, read, signal, { pages: current?.pages ?? 1, isCounted }),
    (answer, part = 'pages') => {
      setPending(undefined);
      if (!answer.success) return setFailure({ of: part, text: failureText(answer) });
      const { added, ...now } = answer;
      setRows((before) => (part === 'more' ? addMissing(before, added) : added));
      setHeld({ key, ...now });
      if (part === 'pages') setLoads((before) => before + 1);
      setFailure((other) => (part === 'more' && other?.of === 'pages' ? other : undefined));
    },
    first !== undefined,
  );
  const load = useCallback(
    (part: Part) => {
      setPending(part);
      return ask(part);
    },
    [ask],
  );
  const reload = useCallback(() => load('pages'), [load]);
  const loadMore = useCallback(() => load('more'), [load]);
  useReconnect(() => failure && void load(failure.of));

  const keyInView = held ? held.key : key;
  const latestInView = useRef(keyInView);
  useLayoutEffect(() => void (latestInView.current = keyInView));
  const change = useCallback<Pages<T, Row>['change']>(
    (edit) => {
      const isStillThere = outdate(keyInView);
      if (latestInView.current === keyInView) setRows(edit);
      if (!isStillThere) void reload();
    },
    [keyInView, outdate, setRows, reload],
  );

  const failureOf = (part: Part) => (failure?.of === part ? failure.text : undefined);
  const moreFailure = failureOf('more');
  const hasMore = current?.hasMore === true;
  const more = useMemo<MoreState | undefined>(
    () =>
      hasMore
        ? {
            isLoading: pending === 'more',
            failure: moreFailure,
            isReady: pending === undefined && moreFailure === undefined,
            load: loadMore,
          }
        : undefined,
    [hasMore, pending, moreFailure, loadMore],
  );
  return {
    data: current && rows,
    previous: held && !current ? rows : undefined,
    latest: current?.latest,
    loads,
    isLoading: !current && !failure,
    failure: failureOf('pages'),
    reload,
    change,
    more,
  };
}
