import type { ReactNode } from 'react';

export function KeyboardShortcutsProvider({ children }: { readonly children: ReactNode }) {
  return children;
}
