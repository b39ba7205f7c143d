import { memo, useLayoutEffect, type RefObject } from 'react';
import { AvatarSkeleton } from '#components/people/AvatarSkeleton.tsx';
import { stepToTitle } from '#components/tasks/row/stepToTitle.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useWindowWidth } from '#ui/hooks/useWindowWidth.ts';
import { hasScreenKeyboard } from '#ui/keyboard/hasScreenKeyboard.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { MoreRows } from '#ui/loading/MoreRows.tsx';
import { SearchResultTaskRow } from './SearchResultTaskRow.tsx';
import type { TaskSearch } from './useTaskSearch.ts';

interface SearchResultsProps extends Pick<
  TaskSearch,
  'data' | 'previous' | 'isLoading' | 'failure' | 'reload' | 'more'
> {
  readonly list: RefObject<HTMLDivElement | null>;
  /** The field above takes the focus again. */
  readonly onLeave: () => void;
}

const NO_RESULTS = 'The search got no answer.';
const SKELETONS = [1, 2, 3, 4, 5];
const DRAWER_WIDTH = 350;
/** Narrower than this, rows have no room for people. */
const PEOPLE_FROM = 640;

/** What was found, with more at its end. The arrow keys lead from title to title. */
export const SearchResults = memo(function SearchResults({
  list,
  data,
  previous,
  isLoading,
  failure,
  reload,
  more,
  onLeave,
}: SearchResultsProps) {
  const tasks = data ?? previous;
  /** What stands there answers an earlier question. */
  const isOutdated = data === undefined;
  const { openDrawer } = useAppContext().state;
  const showsPeople = useWindowWidth() - (openDrawer ? DRAWER_WIDTH : 0) > PEOPLE_FROM;

  // Other results are read from their beginning.
  useLayoutEffect(() => {
    if (!isOutdated) list.current!.scrollTo(0, 0);
  }, [isOutdated, list]);

  // A row can go with the focus in it.
  useLayoutEffect(() => {
    if (document.activeElement === document.body && !hasScreenKeyboard()) onLeave();
  }, [tasks, onLeave]);

  const faded = `transition-opacity ${isOutdated ? 'opacity-50' : ''}`;

  return (
    <div
      ref={list}
      id="searchBarDiv"
      role="presentation"
      className="tlm-scrollbar max-h-[min(500px,100dvh-220px)] overflow-y-auto overscroll-contain low:max-h-none"
      onKeyDown={(event) => stepToTitle(event, onLeave)}
    >
      <ul className={`tlm-rows ${faded}`} aria-label="Results" aria-busy={isLoading}>
        {tasks?.map((task) => (
          <SearchResultTaskRow key={task.id} task={task} showsPeople={showsPeople} />
        ))}
      </ul>
      <p role="status" className={`text-center text-ink-3 not-empty:px-3 not-empty:py-8 ${faded}`}>
        {tasks?.length === 0 && failure === undefined && 'No tasks found'}
      </p>
      {failure !== undefined && (
        <FailureNotice
          className="sticky bottom-0"
          onRetry={() => {
            onLeave(); // the button will go away
            return reload();
          }}
        >
          {NO_RESULTS}
        </FailureNotice>
      )}
      {isLoading && !tasks && <Skeletons />}
      <MoreRows more={more} skeleton={<Skeletons />} failureText={NO_RESULTS} />
    </div>
  );
});

function Skeletons() {
  return (
    <div className="flex h-[500px] flex-col gap-0.5">
      {SKELETONS.map((place) => (
        <AvatarSkeleton key={place} width="100%" height={65} />
      ))}
    </div>
  );
}
