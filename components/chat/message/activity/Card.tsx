import type { CSSProperties, ReactNode } from 'react';

interface CardProps {
  readonly label: string;
  /** Its colours. */
  readonly className: string;
  readonly style?: CSSProperties;
  readonly children: ReactNode;
}

/** A message that stands in the middle of the list, as nobody's own. */
export function Card({ label, className, style, children }: CardProps) {
  return (
    <div role="group" aria-label={label} className={`tlm-message-card ${className}`} style={style}>
      {children}
    </div>
  );
}
