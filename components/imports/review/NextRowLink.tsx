import { type ReactNode, useRef } from 'react';

interface NextRowLinkProps {
  /** Of the rows that it speaks of, in their order. */
  readonly places: readonly number[];
  readonly onShow: (at: number) => void;
  readonly className?: string;
  readonly children: ReactNode;
}

/** Leads to one row after the other, and to the first again after the last. */
export function NextRowLink({ places, onShow, className = 'text-danger-ink', children }: NextRowLinkProps) {
  const shown = useRef(-1);
  return (
    places.length > 0 && (
      <button
        type="button"
        className={`tlm-target font-medium hover:underline ${className}`}
        onClick={() => {
          shown.current = places.find((place) => place > shown.current) ?? places[0]!;
          onShow(shown.current);
        }}
      >
        {children}
      </button>
    )
  );
}
