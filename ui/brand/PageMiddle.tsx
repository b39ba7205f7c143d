import type { ReactNode } from 'react';

/** Shows one narrow thing in the middle of a page, between the header and a phone's navigation. */
export function PageMiddle({ children }: { readonly children: ReactNode }) {
  return (
    <main className="grid min-h-[calc(100dvh-var(--app-top-offset,64px)-var(--app-bottom-offset,0px))] grid-cols-1 place-items-center px-4 pt-4 pb-20">
      <div className="w-[400px] max-w-full">{children}</div>
    </main>
  );
}
