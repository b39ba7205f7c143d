import type { ComponentProps, ReactNode } from 'react';
import { PaneHead } from './PaneHead.tsx';

interface PaneProps extends ComponentProps<typeof PaneHead> {
  readonly children: ReactNode;
}

/** The frame of what stands under one of the editor's tabs. */
export function Pane({ children, ...head }: PaneProps) {
  return (
    <div className="px-4 pt-5 pb-8 @xl:px-6">
      <PaneHead {...head} />
      {children}
    </div>
  );
}
