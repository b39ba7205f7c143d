import type { ComponentProps } from 'react';
import { PaneHead } from './PaneHead.tsx';

interface PaneProps extends ComponentProps<typeof PaneHead> {
  /** What it is about. */
  readonly text: string;
}

/** The frame of what stands under one of the editor's tabs. */
export function Pane({ title, text, children }: PaneProps) {
  return (
    <div className="px-4 pt-5 pb-8 sm:px-6">
      <PaneHead title={title}>{text}</PaneHead>
      {children}
    </div>
  );
}
