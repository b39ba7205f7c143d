import type { ReactNode } from 'react';

interface PaneHeadProps {
  readonly title: string;
  /** What it is about. */
  readonly text: ReactNode;
  /** At its right: what can be added. */
  readonly actions?: ReactNode;
}

/** The head of a pane of the editor, or of a part of one. */
export function PaneHead({ title, text, actions }: PaneHeadProps) {
  return (
    <div className="mb-2 flex flex-wrap items-start gap-x-4 gap-y-2">
      <div className="min-w-60 flex-1">
        <h2 className="text-16 font-semibold">{title}</h2>
        <p className="text-ink-3">{text}</p>
      </div>
      {actions}
    </div>
  );
}
