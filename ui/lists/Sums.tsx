import './sums.css';
import type { ReactNode } from 'react';

/** Figures of a report in a row, written as the sum that they are: parts, signs, result. */
export function Sums({ children }: { readonly children: ReactNode }) {
  return <dl className="tlm-sums">{children}</dl>;
}

interface SumProps {
  readonly name: ReactNode;
  /** What it does to the figures before it. */
  readonly sign?: '+' | '−' | '=';
  /** The one large figure. */
  readonly isResult?: boolean;
  /** Its place is kept until it is known. */
  readonly isLoading: boolean;
  readonly className?: string;
  readonly children: ReactNode;
}

export function Sum({ name, sign, isResult = false, isLoading, className = '', children }: SumProps) {
  return (
    <div data-sign={sign} className={`${isResult ? 'is-result' : ''} ${className}`}>
      <dt>{name}</dt>
      <dd>{isLoading ? <span className="tlm-skeleton is-figure" /> : children}</dd>
    </div>
  );
}
