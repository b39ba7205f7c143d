import type { ReactNode } from 'react';

interface FilterBarProps {
  readonly className?: string;
  readonly children: ReactNode;
}

/** The filters of a list on one line, which scrolls where it is too long. */
export function FilterBar({ className = 'py-2', children }: FilterBarProps) {
  // `relative` keeps hidden labels inside: far to the right they would widen the page.
  return (
    <div
      role="group"
      aria-label="Filters"
      className={`relative -mx-6 flex items-center gap-2 overflow-x-auto px-6 [scrollbar-width:none] *:flex-none max-md:-mx-3 max-md:px-3 ${className}`}
    >
      {children}
    </div>
  );
}
