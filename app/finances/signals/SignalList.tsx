import type { ReactNode } from 'react';

interface SignalListProps {
  /** Counts what was found. */
  readonly head?: ReactNode;
  /** Says how the list is made. */
  readonly footnote?: string;
  readonly children: ReactNode;
}

/** What an answer has found, each with the reason why it is there. */
export function SignalList({ head, footnote, children }: SignalListProps) {
  return (
    <>
      {head && <p className="mb-2 text-ink-2">{head}</p>}
      {children}
      {footnote && <p className="mt-3 text-11 text-ink-3 italic">{footnote}</p>}
    </>
  );
}

/** Stands in place of a list that has found nothing. */
export const NothingFound = ({ children }: { readonly children: string }) => <p className="text-ink-3">{children}</p>;
