/*
 * Pages through resolved commitments while keeping the rows in the store rather than in the hook.
 * usePages asks for the pages, and its row updates go through setRows into the store item that
 * useSelect reads.
 */
import { useCallback, useContext, useRef } from 'react';
import type { Commitment } from '#core/records/planning.ts';
import { listCommitments } from '#core/services/commitments.ts';
import { takeLoaded } from '#core/store/takeLoaded.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { type Pages, usePages } from '#ui/loading/usePages.ts';

type Commitments = readonly Commitment[];
type Answer = Extract<Awaited<ReturnType<typeof listCommitments>>, { readonly success: true }>;

const NONE: Commitments = [];

/** The commitments that were kept or missed, page by page. What is done in any view comes to them at once. */
export function useResolvedCommitments(): Pages<Answer, Commitment> {
  const store = useContext(StoreContext)!;
  const rows = useSelect('resolvedCommitments', (commitments) => commitments ?? NONE);
  const request = useRef<{ readonly signal: AbortSignal; readonly before: Commitments }>(undefined);
  // takeLoaded gets the updated rows, the present ones and those from before the request; if none
  // has been made, the present ones serve as both.
  const setRows = useCallback(
    (update: (now: Commitments) => Commitments) =>
      store.setItemFn('resolvedCommitments', (now = NONE) =>
        takeLoaded(update(now), now, request.current?.before ?? now),
      ),
    [store],
  );
  return usePages<Answer, Commitment>(
    'resolved',
    ({ page }, signal) => {
      // One snapshot per signal: a further call with the same signal keeps the first.
      if (request.current?.signal !== signal) {
        request.current = { signal, before: store.now().resolvedCommitments ?? NONE };
      }
      return listCommitments('resolved', page, signal);
    },
    ({ commitments, current_page, last_page }) => ({ rows: commitments, hasMore: current_page < last_page }),
    [rows, setRows],
  );
}
