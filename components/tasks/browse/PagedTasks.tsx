import { ClipboardList } from 'lucide-react';
import type { ReactNode } from 'react';
import type { ListedTask } from '#core/store/state.ts';
import { EndNotice } from '#ui/browse/EndNotice.tsx';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { MoreRows } from '#ui/loading/MoreRows.tsx';
import { SkeletonRows } from '#ui/loading/SkeletonRows.tsx';
import type { TaskPages } from './useTaskPages.ts';

interface PagedTasksProps {
  readonly pages: TaskPages;
  /** All tasks come at once. */
  readonly isWhole?: boolean;
  /** Where the list has words of its own for a failure. */
  readonly failureText?: string;
  /** Stands there when the list is empty. */
  readonly empty?: ReactNode;
  readonly children: (tasks: readonly ListedTask[]) => ReactNode;
}

const NOTHING = (
  <>
    <ClipboardList className="tlm-i" />
    <strong>No data available</strong>
  </>
);

/** A list of tasks while it loads, when that fails, and with its next page as soon as its end comes into view. */
export function PagedTasks({ pages, isWhole, failureText, empty = NOTHING, children }: PagedTasksProps) {
  const { isRefreshing, more } = pages;
  /** None of the tasks that are here fits, which says nothing of those to come. */
  const isUnknown = pages.data?.length === 0 && (isRefreshing || (more !== undefined && more.failure === undefined));
  const request = isUnknown ? { ...pages, data: undefined, isLoading: true } : pages;
  return (
    <div
      aria-busy={isRefreshing}
      className={`task-pages mt-0.5 transition-opacity ${isRefreshing ? 'opacity-50 delay-300' : ''}`}
    >
      <Loaded
        request={request}
        skeleton={<SkeletonRows count={5} height={65} className="gap-0.5 pl-8 max-md:pl-0" />}
        empty={empty}
        failureText={failureText}
      >
        {children}
      </Loaded>
      <MoreRows more={more} skeleton={<SkeletonRows count={2} height={65} className="gap-0.5 pl-8 max-md:pl-0" />} />
      {pages.isComplete && <EndNotice text="No more tasks" isEverywhere={isWhole} />}
    </div>
  );
}
