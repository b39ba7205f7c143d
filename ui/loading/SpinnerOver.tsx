import type { ReactNode } from 'react';
import { Spinner } from './Spinner.tsx';

interface SpinnerOverProps {
  readonly isBusy: boolean;
  readonly children: ReactNode;
}

/** The words of a `tlm-btn relative`. While it is at work a spinner covers them, and the button keeps its width. */
export function SpinnerOver({ isBusy, children }: SpinnerOverProps) {
  return (
    <>
      <span className={isBusy ? 'opacity-0' : undefined}>{children}</span>
      {isBusy && (
        <span className="absolute inset-0 grid place-items-center">
          <Spinner />
        </span>
      )}
    </>
  );
}
