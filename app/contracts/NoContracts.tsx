import type { ReactNode } from 'react';

/** In place of the contracts of a month that has none. Below stands what makes the first one. */
export const NoContracts = ({ children }: { readonly children: ReactNode }) => (
  <>
    <section className="tlm-empty">
      <strong>No contracts yet for this month.</strong>
      <p className="max-w-160">
        Contracts set the rules for how a project bills — hourly, fixed-price, retainer, milestone, weekly cap, or
        at-cost. They drive the timer&apos;s rate, the budget bar, and what shows up on invoices.
      </p>
      <p>
        Open any project → <em>Contracts</em> tab to create one.
      </p>
    </section>
    {children && <div className="tlm-card p-0!">{children}</div>}
  </>
);
