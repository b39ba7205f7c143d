import type { ReactNode } from 'react';

/** Stands in a settings card in place of a list that is still empty. */
export function NoneYet({ children }: { readonly children: ReactNode }) {
  return <p className="rounded-control border border-dashed border-field px-4 py-3 text-ink-3">{children}</p>;
}
