/*
 * Draws the way through a paged list in one of two forms: arrows around page numbers, or the words
 * Prev and Next around "Page 2 of 5". It keeps no page of its own: a click hands the wanted page
 * to `onChoose`, and the view changes once the caller passes a new `page`. Pages count from 0 in
 * the props and from 1 in what people read.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react';
import { useMediaQuery } from '../hooks/useMediaQuery.ts';
import { pagesShown } from './pagesShown.ts';

interface PagerProps {
  /** Tells it from another pager of the same list. */
  readonly label?: string;
  /** From 0. */
  readonly page: number;
  /**
   * How many pages there are, not the last one's position: with 5, `page` runs from 0 to 4 and the
   * next button does nothing on 4.
   */
  readonly count: number;
  /**
   * Takes a page counted from 0, so the button that reads 3 calls it with 2. The current page's
   * own number calls it as well.
   */
  readonly onChoose: (page: number) => void;
  /** Leads to the pages before and after alone, in words. */
  readonly isPlain?: boolean;
}

const BUTTON = 'tlm-btn btn-ghost btn-icon tlm-num min-w-8 px-1.5 pointer-coarse:min-h-10 pointer-coarse:min-w-10';

/** Leads through the pages of a list. */
export function Pager({ label = 'Pages', page, count, onChoose, isPlain = false }: PagerProps) {
  const isPhone = useMediaQuery('(width < 48rem)');
  const step = isPlain ? 'tlm-btn btn-ghost' : BUTTON;
  // `pagesShown` counts from 1, hence `page + 1` here and `number - 1` on click. Its entries are
  // page numbers or 'gap', which becomes the dots.
  const numbers = isPlain ? [] : pagesShown(page + 1, count, isPhone ? 1 : undefined);
  return (
    <nav aria-label={label} className="flex flex-wrap items-center gap-0.5 text-12">
      <button
        type="button"
        className={step}
        aria-label={isPlain ? undefined : 'Previous page'}
        aria-disabled={page <= 0} // and keeps the focus of who has come so far
        onClick={() => page > 0 && onChoose(page - 1)}
      >
        {isPlain ? 'Prev' : <ChevronLeft className="tlm-i tlm-i-14" />}
      </button>
      {isPlain && (
        <span className="px-2 text-ink-3">
          Page {page + 1} of {count}
        </span>
      )}
      {numbers.map((number, at) =>
        number === 'gap' ? (
          <span key={`gap ${at}`} className="px-1 text-ink-3">
            …
          </span>
        ) : (
          <button
            key={number}
            type="button"
            aria-label={`Page ${number}`}
            aria-current={number === page + 1 ? 'page' : undefined}
            className={`${BUTTON} aria-[current]:bg-primary-tint aria-[current]:text-primary-ink`}
            onClick={() => onChoose(number - 1)}
          >
            {number}
          </button>
        ),
      )}
      <button
        type="button"
        className={step}
        aria-label={isPlain ? undefined : 'Next page'}
        aria-disabled={page >= count - 1}
        onClick={() => page < count - 1 && onChoose(page + 1)}
      >
        {isPlain ? 'Next' : <ChevronRight className="tlm-i tlm-i-14" />}
      </button>
    </nav>
  );
}
