/*
 * Shows a paged list against a simulated service that waits 800 ms and alternates between success
 * and failure. usePages calls the loader with an offset, then asks the second callback for the
 * rows and whether more remain. Loaded draws the rows, and MoreRows inside the scrolling box
 * receives pages.more for the next page.
 */
import type { ServiceResult } from '#core/records/result.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { MoreRows } from '#ui/loading/MoreRows.tsx';
import { usePages } from '#ui/loading/usePages.ts';

const ROWS = 60;
const PAGE_SIZE = 20;
const aMoment = () => new Promise((resolve) => setTimeout(resolve, 800));

/**
 * Flipped before it is read, so starting at true lets the first request succeed and the second
 * fail. It belongs to the module, so remounting the component does not reset the turn.
 */
let isDown = true;

/** A list that comes page by page. Every other request fails. */
export function LoadedPages() {
  const pages = usePages(
    'sample',
    async ({ offset }): Promise<ServiceResult<{ rows: { id: number }[] }>> => {
      await aMoment();
      isDown = !isDown;
      if (isDown) return { success: false };
      // Ids continue from the offset: 20 gives rows 21 to 40. At offset 40 the sum reaches 60,
      // hasMore turns false and the list ends.
      return { success: true, rows: Array.from({ length: PAGE_SIZE }, (_, at) => ({ id: offset + at + 1 })) };
    },
    ({ rows }, { offset }) => ({ rows, hasMore: offset + PAGE_SIZE < ROWS }),
  );
  return (
    <>
      <button type="button" className="tlm-btn btn-secondary mb-2" onClick={() => void pages.reload()}>
        Refresh
      </button>
      <div
        // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- it scrolls, by the keyboard too
        tabIndex={0}
        className="tlm-scrollbar h-60 overflow-y-auto"
      >
        <Loaded request={pages} skeleton={<div className="tlm-skeleton h-60" />}>
          {(rows) => (
            <>
              <ul className="tlm-rows">
                {rows.map(({ id }) => (
                  <li key={id} className="tlm-row h-10 px-3">
                    Row {id}
                  </li>
                ))}
              </ul>
              <MoreRows more={pages.more} skeleton={<div className="tlm-skeleton mt-0.5 h-10" />} />
            </>
          )}
        </Loaded>
      </div>
    </>
  );
}
