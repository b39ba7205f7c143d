import type { ReactNode } from 'react';

export function StickyTopBar({ children }: { readonly children: ReactNode }) {
  return <div className="sticky top-0 z-50">{children}</div>;
}
