import type { ReactNode } from 'react';

interface FoundProps {
  readonly count: number | null | undefined;
  /** The words after the count, where both stand out. */
  readonly warning?: string;
  readonly children: ReactNode;
}

/** A further sentence about what came from QuickBooks, which begins with how many there are. None about nothing. */
export const Found = ({ count, warning, children }: FoundProps) =>
  Number(count) > 0 && (
    <>
      {' '}
      {warning ? (
        <b className="font-semibold text-warning-ink">
          {count} {warning}
        </b>
      ) : (
        count
      )}{' '}
      {children}
    </>
  );
