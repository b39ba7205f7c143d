import type { ReactNode } from 'react';

export interface PageMiddleProps {
  /** 480 pixels in place of 400: for something to read. */
  readonly isWide?: boolean;
  readonly children: ReactNode;
}

/** Shows one narrow thing in the middle of a page, between the header and a phone's navigation. */
export function PageMiddle({ isWide = false, children }: PageMiddleProps) {
  return (
    <main className="grid min-h-[calc(100dvh-var(--app-top-offset,64px)-var(--app-bottom-offset,0px))] grid-cols-1 place-items-center px-4 pt-4 pb-20">
      <div className={`max-w-full ${isWide ? 'w-120' : 'w-100'}`}>{children}</div>
    </main>
  );
}
