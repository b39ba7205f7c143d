import type { ReactNode } from 'react';

interface PanelSectionProps {
  readonly title: string;
  readonly isLarge?: boolean;
  /** Below the title. */
  readonly step?: ReactNode;
  /** Beside both where there is room. */
  readonly children: ReactNode;
}

export function PanelSection({ title, isLarge, step, children }: PanelSectionProps) {
  const look = isLarge ? 'mb-1 text-14 text-ink' : 'mb-2 text-10 leading-4 tracking-[0.06em] text-ink-3';
  return (
    <section className="mt-4 grid gap-x-6 gap-y-3 border-t border-line pt-4 @3xl:grid-cols-[300px_minmax(0,1fr)]">
      <div>
        <h3 className={`font-semibold ${look}`}>{title}</h3>
        {step}
      </div>
      <div className="min-w-0 text-12 leading-[18px] text-ink-3">{children}</div>
    </section>
  );
}
