import { type ReactNode, useState } from 'react';
import type { ServiceResult } from '#core/records/result.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { LongList } from '#ui/lists/LongList.tsx';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { SkeletonRows } from '#ui/loading/SkeletonRows.tsx';
import { OperatorPage } from './OperatorPage.tsx';
import { RefreshButton } from './RefreshButton.tsx';
import { Refreshing } from './Refreshing.tsx';
import { type Stat, StatCards } from './StatCards.tsx';
import { useOperatorRequest } from './useOperatorRequest.ts';

/** What a log answers. */
export interface Log<Row> {
  readonly rows: readonly Row[];
  /** Of the whole log. */
  readonly stats: readonly Stat[];
}

interface LogPageProps<Row> {
  readonly title: string;
  readonly text?: string;
  /** What the list is narrowed down to by a tick. */
  readonly narrowLabel: string;
  /**
   * Gets the state of the tick, so the narrowing is up to the caller; the page itself filters no
   * rows.
   */
  readonly load: (isNarrowed: boolean, signal: AbortSignal) => Promise<ServiceResult<Log<Row>>>;
  /** What `stats` will be, without values. */
  readonly awaitedStats: readonly Stat[];
  readonly failureText: string;
  readonly empty: (isNarrowed: boolean) => ReactNode;
  /** Draws a `LogCard`. */
  readonly children: (row: Row, fold: { readonly isOpen: boolean; readonly onToggle: () => void }) => ReactNode;
}

/** A log that operators read: figures, and entries that unfold. */
export function LogPage<Row extends { readonly id: number }>({
  title,
  text,
  narrowLabel,
  load,
  awaitedStats,
  failureText,
  empty,
  children,
}: LogPageProps<Row>) {
  const [isNarrowed, setIsNarrowed] = useState(false);
  // Kept by id and not by position, so an entry stays unfolded when a refresh puts new rows above
  // it. Ticking the box doesn't clear it either.
  const [opened, setOpened] = useState<ReadonlySet<Row['id']>>(new Set());
  // The first argument differs with the tick, which tells the narrowed answer from the full one.
  const request = useOperatorRequest<Log<Row>>(
    isNarrowed ? 'narrowed' : 'all',
    (signal) => load(isNarrowed, signal),
    failureText,
  );
  const { data, previous, failure, isAsking, isRefused } = request;
  // Two sorts of nothing for the cards: undefined while an answer may still come, null once the
  // request has failed.
  const value = failure === undefined ? undefined : null;
  // The present answer goes first, then the previous one, so figures don't vanish during a change.
  // Only with neither do the awaited ones appear, all with the same `value`.
  const stats = (data ?? previous)?.stats ?? awaitedStats.map((stat) => ({ ...stat, value }));
  // Builds a new set each time, since React skips an update that returns the same object. With 3
  // and 5 open, toggling 3 leaves 5, and toggling 8 gives 3, 5 and 8. Starting from `now` lets two
  // quick presses both count.
  const toggle = (id: Row['id']) =>
    setOpened((now) => new Set(now.has(id) ? [...now].filter((other) => other !== id) : [...now, id]));

  return (
    <OperatorPage
      title={title}
      text={text}
      isRefused={isRefused}
      tools={
        <>
          <label className="flex items-center gap-2 whitespace-nowrap">
            <Checkbox checked={isNarrowed} onChange={({ target }) => setIsNarrowed(target.checked)} />
            {narrowLabel}
          </label>
          <RefreshButton request={request} />
        </>
      }
    >
      {stats.length > 0 && <StatCards stats={stats} />}
      <div className="mt-4">
        <Refreshing isOn={isAsking && data !== undefined}>
          <Loaded
            request={{ ...request, data: data?.rows }}
            className="mb-4"
            skeleton={<SkeletonRows count={4} height={56} className="gap-2 *:rounded-card" />}
            empty={<p className="max-w-120">{empty(isNarrowed)}</p>}
          >
            {(rows) => (
              <LongList label={title} items={rows} rowHeight={56} isMeasured gap={8}>
                {(row) => children(row, { isOpen: opened.has(row.id), onToggle: () => toggle(row.id) })}
              </LongList>
            )}
          </Loaded>
        </Refreshing>
      </div>
    </OperatorPage>
  );
}
