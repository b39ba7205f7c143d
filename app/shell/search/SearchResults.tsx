import { RotateCw } from 'lucide-react';
import { memo, useEffect, useLayoutEffect, useRef, type KeyboardEvent, type RefObject } from 'react';
import { AvatarSkeleton } from '#components/people/AvatarSkeleton.tsx';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useWindowWidth } from '#ui/hooks/useWindowWidth.ts';
import { focusResult } from './focusResult.ts';
import { SearchResultTaskRow } from './SearchResultTaskRow.tsx';
import type { useTaskSearch } from './useTaskSearch.ts';

interface SearchResultsProps extends Omit<ReturnType<typeof useTaskSearch>, 'search'> {
  readonly list: RefObject<HTMLDivElement | null>;
  /** The field above takes the focus again. */
  readonly onLeave: () => void;
}

const SKELETONS = [1, 2, 3, 4, 5];
const DRAWER_WIDTH = 350;
/** Pixels before the end at which more is loaded. */
const AHEAD = 200;
/** Narrower than this, rows have no room for people. */
const PEOPLE_FROM = 640;

/** What was found, with more at its end. The arrow keys lead from title to title. */
export const SearchResults = memo(function SearchResults({
  list,
  tasks,
  isOutdated,
  isWaiting,
  loadMore,
  retry,
  onLeave,
}: SearchResultsProps) {
  const end = useRef<HTMLDivElement>(null);
  const { openDrawer } = useAppContext().state;
  const showsPeople = useWindowWidth() - (openDrawer ? DRAWER_WIDTH : 0) > PEOPLE_FROM;

  useEffect(() => {
    if (!loadMore) return;
    const observer = new IntersectionObserver(([entry]) => entry?.isIntersecting && loadMore(), {
      root: list.current,
      rootMargin: `0px 0px ${AHEAD}px`,
    });
    observer.observe(end.current!);
    return () => observer.disconnect();
  }, [loadMore, list]);

  // Other results are read from their beginning.
  useLayoutEffect(() => {
    if (!isOutdated) list.current!.scrollTo(0, 0);
  }, [isOutdated, list]);

  const faded = `transition-opacity ${isOutdated ? 'opacity-50' : ''}`;

  const onKeyDown = (event: KeyboardEvent<HTMLElement>) => {
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    const row = (event.target as Element).closest('li');
    if (!step || !row || !event.currentTarget.contains(row)) return; // what rows have opened lies elsewhere
    event.preventDefault(); // the list follows the focus
    const place = [...row.parentElement!.children].indexOf(row) + step;
    if (place < 0) onLeave();
    else focusResult(list.current, place);
  };

  return (
    <div
      ref={list}
      id="searchBarDiv"
      role="presentation"
      className="tlm-scrollbar max-h-[min(500px,100dvh-220px)] overflow-y-auto overscroll-contain"
      onKeyDown={onKeyDown}
    >
      <ul className={`tlm-rows ${faded}`} aria-label="Results" aria-busy={isWaiting}>
        {tasks?.map((task) => (
          <SearchResultTaskRow key={task.id} task={task} showsPeople={showsPeople} />
        ))}
      </ul>
      <div ref={end} />
      <p role="status" className={`text-center text-ink-3 not-empty:px-3 not-empty:py-8 ${faded}`}>
        {tasks?.length === 0 && !retry && 'No tasks found'}
      </p>
      {retry && (
        <div role="alert" className="tlm-notice is-danger sticky bottom-0">
          The search got no answer.
          <button
            type="button"
            className="tlm-btn btn-ghost btn-sm"
            onClick={() => {
              onLeave(); // the button goes away
              retry();
            }}
          >
            <RotateCw className="tlm-i tlm-i-12" />
            Try again
          </button>
        </div>
      )}
      {isWaiting && !(isOutdated && tasks) && (
        <div className="flex h-[500px] flex-col gap-0.5">
          {SKELETONS.map((place) => (
            <AvatarSkeleton key={place} width="100%" height={65} />
          ))}
        </div>
      )}
    </div>
  );
});
