import type { ReactNode } from 'react';

interface FactProps {
  readonly label: string;
  readonly className?: string;
  readonly children: ReactNode;
}

/** A value of a `dl`, below its label. */
export function Fact({ label, className, children }: FactProps) {
  return (
    <div className={className}>
      <dt className="text-12 text-ink-3">{label}</dt>
      <dd className="mt-0.5 font-medium wrap-anywhere">{children}</dd>
    </div>
  );
}
