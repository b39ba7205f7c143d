import type { ReactNode } from 'react';

interface CardProps {
  readonly label: string;
  /** Its colours. */
  readonly className: string;
  readonly children: ReactNode;
}

/** A message that stands in the middle of the list, as nobody's own. */
export function Card({ label, className, children }: CardProps) {
  return (
    <div role="group" aria-label={label} className={`tlm-message-card ${className}`}>
      {children}
    </div>
  );
}
