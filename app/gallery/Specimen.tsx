import type { ReactNode } from 'react';

interface SpecimenProps {
  readonly label: string;
  /** The layout of what is shown. */
  readonly className?: string;
  readonly children: ReactNode;
}

/** One thing of a section, or one state of it, under its name. */
export function Specimen({ label, className = 'flex flex-wrap items-center gap-2', children }: SpecimenProps) {
  return (
    <div className="min-w-0">
      <h3 className="mb-2 text-11 font-medium text-ink-3">{label}</h3>
      <div className={className}>{children}</div>
    </div>
  );
}
