import type { ReactNode } from 'react';
import { PageMiddle } from './brand/PageMiddle.tsx';

interface PageCardProps {
  readonly role?: 'alert';
  readonly children: ReactNode;
}

/** A few words in the middle of the page, in place of its content. */
export function PageCard({ role, children }: PageCardProps) {
  return (
    <PageMiddle>
      <section role={role} className="tlm-card flex flex-col items-center gap-1 p-8 text-center text-balance">
        {children}
      </section>
    </PageMiddle>
  );
}
