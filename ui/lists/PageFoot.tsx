import { lastPage } from './lastPage.ts';
import { Pager } from './Pager.tsx';

interface PageFootProps {
  /** From 0. */
  readonly page: number;
  readonly pageSize: number;
  /** Of all pages; none until they are loaded. */
  readonly total: number | undefined;
  readonly onChoose: (page: number) => void;
}

/** Stands below a list that comes in pages: which entries are in view, and the way to the others. */
export function PageFoot({ page, pageSize, total, onChoose }: PageFootProps) {
  const count = lastPage(total ?? 0, pageSize) + 1;
  return (
    <div className={total ? 'mt-3 flex flex-wrap items-center justify-between gap-2 text-12 text-ink-2' : 'sr-only'}>
      {/* Who doesn't see the list hears what a filter has done. */}
      <p aria-live="polite">
        {total
          ? `Showing ${page * pageSize + 1} to ${Math.min((page + 1) * pageSize, total)} of ${total} entries`
          : total === 0 && 'No entries'}
      </p>
      {count > 1 && <Pager page={page} count={count} onChoose={onChoose} />}
    </div>
  );
}
