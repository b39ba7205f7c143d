import { TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';

/** What a record hangs on, and is missing here. */
export const NotImported = ({ children }: { readonly children: ReactNode }) => (
  <span className="inline-flex items-start gap-1 text-warning-ink">
    <TriangleAlert className="tlm-i tlm-i-14 mt-px flex-none" />
    <span className="min-w-0 wrap-anywhere">{children}</span>
  </span>
);
