import type { ReactNode } from 'react';

/**
 * Room for rows of tasks with all their columns. Where there is less, what lies in here scrolls sideways together: put the
 * heads of the columns and the row for a new task in it as well. On phones rows stack, and nothing scrolls.
 */
export function WideRows({ children }: { readonly children: ReactNode }) {
  return (
    <div className="task-columns">
      <div>
        <div>{children}</div>
      </div>
    </div>
  );
}
