import type { ReactNode } from 'react';
import { FailureNotice } from './FailureNotice.tsx';
import type { LoadState } from './useRequest.ts';

interface LoadedProps<Data> {
  /** What `useRequest` or `usePages` gave. */
  readonly request: LoadState<Data>;
  /** Has the size of what comes. */
  readonly skeleton: ReactNode;
  /** Where the screen has words of its own for a failure. */
  readonly failureText?: string;
  /** Of the notice of a failure. */
  readonly className?: string;
  /** Lists need not say when they are empty. */
  readonly isEmpty?: (data: Data) => boolean;
  /** A text, or an icon with a `strong` text and at most one button. Without it `children` draws what is empty, too. */
  readonly empty?: ReactNode;
  /** Draws what is there, also beside the failure of a later request. */
  readonly children: (data: Data) => ReactNode;
}

/** Draws what was loaded, or what stands in its place: a skeleton, a failure that can be tried again, an empty text. */
export function Loaded<Data>({
  request: { data, isLoading, failure, reload },
  skeleton,
  failureText = failure,
  className,
  isEmpty = isEmptyList,
  empty,
  children,
}: LoadedProps<Data>) {
  if (isLoading) return <div aria-busy="true">{skeleton}</div>;
  const hasFailed = failure !== undefined;
  const isNone = data !== undefined && Boolean(empty) && isEmpty(data);
  return (
    <>
      {hasFailed && (
        <FailureNotice className={className} onRetry={reload}>
          {failureText}
        </FailureNotice>
      )}
      {/* After a failure nobody knows whether there is still nothing. */}
      {isNone ? !hasFailed && <div className="tlm-empty">{empty}</div> : data !== undefined && children(data)}
    </>
  );
}

const isEmptyList = (data: unknown) => Array.isArray(data) && data.length === 0;
