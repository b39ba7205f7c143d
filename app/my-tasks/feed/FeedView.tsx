import { type ReactNode, useMemo } from 'react';
import { writtenTasks } from '#components/tasks/create/writtenTasks.ts';
import type { ListedTask } from '#core/store/state.ts';
import { useEditedTasks } from '#core/tasks/useEditedTask.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { MoreRows } from '#ui/loading/MoreRows.tsx';
import { SkeletonRows } from '#ui/loading/SkeletonRows.tsx';
import type { LoadState } from '#ui/loading/useRequest.ts';
import type { MyTasksViewProps } from '../useMyTasks.ts';
import { Feed } from './Feed.tsx';
import type { FeedMode } from './useFeedSections.ts';

interface FeedViewProps extends MyTasksViewProps {
  /** Only what is for today, by priority. */
  readonly isWorklist: boolean;
  /** While only those are wanted: the tasks for which others wait for this person. Their people are in the store. */
  readonly waiting?: LoadState<readonly ListedTask[]> | undefined;
  /** Only what the person has saved for later is wanted, of either list. */
  readonly isLaterOnly?: boolean;
  /** What narrows the feed, beside its own tools. */
  readonly tools?: ReactNode;
}

/** Tasks that want attention, to be gone through by key. */
export function FeedView({ pages, projectIds, isWorklist, waiting, isLaterOnly = false, tools }: FeedViewProps) {
  const mode: FeedMode = isWorklist ? 'today' : isLaterOnly ? 'later' : waiting ? 'waiting' : 'attention';
  const request = waiting ?? pages;
  return (
    <>
      {request.data === undefined && tools && <div className="py-2">{tools}</div>}
      <Loaded request={request} className="my-4" skeleton={PLACEHOLDERS}>
        {(tasks) => <EditedFeed key={String(isWorklist)} {...{ mode, tasks, projectIds, tools }} />}
      </Loaded>
      {!waiting && <MoreRows more={pages.more} skeleton={PLACEHOLDERS} />}
    </>
  );
}

interface EditedFeedProps extends Pick<FeedViewProps, 'projectIds' | 'tools'> {
  readonly mode: FeedMode;
  readonly tasks: readonly ListedTask[];
}

function EditedFeed({ tasks, ...others }: EditedFeedProps) {
  // What the server doesn't have yet can't be planned or finished.
  const saved = useMemo(() => tasks.filter(({ id }) => !writtenTasks.has(id)), [tasks]);
  return <Feed {...others} tasks={useEditedTasks(saved)} />;
}

const PLACEHOLDERS = <SkeletonRows count={3} height={65} className="gap-0.5 mt-4" />;
