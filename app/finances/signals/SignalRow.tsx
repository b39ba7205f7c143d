/*
 * Draws one entry of a list of signals: a title with tags beside it, details below, and a coloured
 * edge for how serious it is.
 */
import type { ReactNode } from 'react';

/** How much it matters. */
export type Severity = 'danger' | 'warning' | 'success' | 'secondary';

/**
 * The class names are written out whole because Tailwind finds them by scanning the source; names
 * pieced together at run time would get no styles.
 */
const EDGES: Readonly<Record<Severity, string>> = {
  danger: 'border-danger',
  warning: 'border-warning',
  success: 'border-success',
  secondary: 'border-fill-strong',
};

interface SignalRowProps {
  readonly severity?: Severity;
  readonly title: ReactNode;
  /** Beside the title. */
  readonly tags?: ReactNode;
  readonly children?: ReactNode;
}

/**
 * Renders a list item, so it belongs inside a ul or ol.
 */
export function SignalRow({ severity = 'warning', title, tags, children }: SignalRowProps) {
  return (
    <li className={`mb-2 border-l-3 py-0.5 pl-3 text-12 text-ink-2 wrap-anywhere ${EDGES[severity]}`}>
      <p className="flex flex-wrap items-baseline gap-x-2 text-13 font-medium text-ink">
        {title}
        {tags}
      </p>
      {children}
    </li>
  );
}

/** A word about a row, in small capitals. */
export const SignalTag = ({ children }: { readonly children: ReactNode }) => (
  <span className="text-10 font-normal tracking-wide text-ink-3 uppercase">{children}</span>
);
