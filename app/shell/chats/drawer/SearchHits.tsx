/*
 * Shows further search results in labelled groups, with loading, failure and the next page handled
 * around them. The hits and the calls to retry or load more come from `search`, and `ChatEntries`
 * draws the entries of each group.
 */
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import type { ChatSearch } from '../lists/chatLists.ts';
import { ChatEntries } from './ChatEntries.tsx';
import { Placeholders } from './Placeholders.tsx';

interface SearchHitsProps {
  readonly search: ChatSearch;
  readonly box: HTMLElement | null;
}

/** What the server finds besides the chats in the lists above. */
export function SearchHits({ search: { groups, isSearching, hasMore, loadMore, failure }, box }: SearchHitsProps) {
  // Built once for two places: alone when there are no hits, or below the hits, where it replaces
  // the button for more so that retrying is the one way on.
  const notice = failure && (
    <FailureNotice className="mx-2 mt-3" onRetry={failure.retry}>
      {failure.text}
    </FailureNotice>
  );
  // Without hits a failure wins over the placeholders; with neither a failure nor a running
  // search, nothing is drawn.
  if (groups.length === 0) return notice ?? (isSearching && <Placeholders count={2} text="Searching..." />);
  return (
    <section aria-label="More Results">
      <h3 className="mt-4 px-2 text-12 font-semibold text-ink-2">More Results</h3>
      {groups.map((group) => (
        <section key={group.label} aria-label={group.label}>
          <h4 className="px-2 pt-2 pb-1 text-11 text-ink-3">{group.label}</h4>
          <ChatEntries name={group.label} groups={[{ entries: group.entries }]} box={box} />
        </section>
      ))}
      {notice}
      {hasMore && !notice && (
        <div className="px-2 pt-3">
          <button type="button" className="tlm-btn btn-secondary w-full" disabled={isSearching} onClick={loadMore}>
            {isSearching ? 'Loading...' : 'Load more results'}
          </button>
        </div>
      )}
    </section>
  );
}
