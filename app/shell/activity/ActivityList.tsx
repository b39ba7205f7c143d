import { Activity } from 'lucide-react';
import { useEffect, useEffectEvent, useRef } from 'react';
import { AvatarSkeleton } from '#components/people/AvatarSkeleton.tsx';
import type { CompanyUser } from '#core/records/person.ts';
import { useDebouncedCallback } from '#ui/hooks/useDebouncedCallback.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { ActivityNotificationItem } from './ActivityNotificationItem.tsx';
import { useActivity } from './useActivity.ts';

/** Pixels before the end of the list at which the next page is asked for. */
const AHEAD = 200;
/** How many blocks follow each bar while the first page is loading. */
const PLACEHOLDERS = [1, 2, 3, 1];

/** The activity of one member, or of everybody. Give it the member as key, too: another one begins at the top. */
export function ActivityList({ memberId }: { readonly memberId: CompanyUser['id'] | undefined }) {
  const { rows, isLoading, isLoadingMore, pages, loadMore, retry } = useActivity(memberId);
  const scroller = useRef<HTMLDivElement>(null);

  const loadMoreNearEnd = () => {
    const { scrollHeight, scrollTop, clientHeight } = scroller.current!;
    if (clientHeight > 0 && scrollHeight - scrollTop <= clientHeight + AHEAD) loadMore();
  };
  const onScroll = useDebouncedCallback(loadMoreNearEnd, 300);
  // A high window may show all of a page, and then there is nothing to scroll.
  const onPage = useEffectEvent(loadMoreNearEnd);
  useEffect(() => onPage(), [pages]);

  return (
    <div
      ref={scroller}
      aria-busy={isLoading}
      // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- it scrolls, by the keyboard too
      tabIndex={0}
      className="tlm-scrollbar min-h-0 flex-1 overflow-y-auto overscroll-contain px-1.5 pb-3 focus-visible:-outline-offset-2"
      onScroll={onScroll}
    >
      {isLoading ? (
        <div className="flex flex-col gap-2 px-2.5">
          {PLACEHOLDERS.map((blocks, at) => (
            <div key={at} className="contents">
              <AvatarSkeleton width={100} height={26} />
              {Array.from({ length: blocks }, (_, block) => (
                <AvatarSkeleton key={block} width="100%" height={75} />
              ))}
            </div>
          ))}
        </div>
      ) : (
        <ul className="flex flex-col gap-0.5">
          {rows.map((row) => (
            // The browser lays out only the rows in view, however many there are.
            <li key={row.id} className="[contain-intrinsic-size:auto_72px] [content-visibility:auto]">
              <ActivityNotificationItem notification={row} />
            </li>
          ))}
        </ul>
      )}
      {!isLoading && pages > 0 && rows.length === 0 && (
        <div className="tlm-empty">
          <Activity className="tlm-i" />
          <strong>No activity yet</strong>
        </div>
      )}
      {isLoadingMore && (
        <div className="mt-2 flex flex-col gap-2 px-2.5">
          <AvatarSkeleton width="100%" height={65} />
          <AvatarSkeleton width="100%" height={65} />
        </div>
      )}
      {retry && (
        <FailureNotice
          className="sticky bottom-0 mx-2.5"
          onRetry={() => {
            scroller.current!.focus(); // the button goes away
            retry();
          }}
        >
          Couldn't load the activity.
        </FailureNotice>
      )}
    </div>
  );
}
