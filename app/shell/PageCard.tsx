import type { ReactNode } from 'react';

interface PageCardProps {
  readonly role?: 'alert';
  readonly children: ReactNode;
}

/** A few words in the middle of the page, in place of its content. */
export function PageCard({ role, children }: PageCardProps) {
  return (
    <main className="grid min-h-[calc(100dvh-var(--app-top-offset,64px))] place-items-center px-4 pt-4 pb-20">
      <section role={role} className="tlm-card flex w-[400px] max-w-full flex-col items-center gap-1 p-8 text-center">
        {children}
      </section>
    </main>
  );
}
