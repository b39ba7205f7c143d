import { Pager } from './Pager.tsx';

interface PageFootProps {
  /** From 0. */
  readonly page: number;
  readonly pageSize: number;
  /** Of all pages. */
  readonly total: number;
  readonly onChoose: (page: number) => void;
}

/** Stands below a list that comes in pages: which entries are in view, and the way to the others. */
export function PageFoot({ page, pageSize, total, onChoose }: PageFootProps) {
  if (total === 0) return null;
  const count = Math.ceil(total / pageSize);
  return (
    <div className="mt-3 flex flex-wrap items-center justify-between gap-2 text-12 text-ink-2">
      <p>
        Showing {page * pageSize + 1} to {Math.min((page + 1) * pageSize, total)} of {total} entries
      </p>
      {count > 1 && <Pager page={page} count={count} onChoose={onChoose} />}
    </div>
  );
}
