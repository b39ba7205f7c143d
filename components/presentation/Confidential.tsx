import type { ReactNode } from 'react';
import { PRESENTATION_MASK } from './usePresentationMode.ts';

interface ConfidentialProps {
  readonly isHidden: boolean;
  /** What the screen shows instead. */
  readonly mask?: ReactNode;
  readonly children: ReactNode;
}

/** Hides a figure on the screen, with the colour that it has around it. On paper it always stands. */
export function Confidential({ isHidden, mask = PRESENTATION_MASK, children }: ConfidentialProps) {
  if (!isHidden) return children;
  return (
    <>
      <span className="no-print text-ink-3">{mask}</span>
      <span className="print-only">{children}</span>
    </>
  );
}
