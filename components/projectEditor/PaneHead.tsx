import type { ReactNode } from 'react';

/** What a pane of the editor is about. */
export function PaneHead({ title, children }: { readonly title: string; readonly children: ReactNode }) {
  return (
    <>
      <h2 className="text-16 font-semibold">{title}</h2>
      <p className="mb-2 text-ink-3">{children}</p>
    </>
  );
}
