import type { ReactNode } from 'react';

interface SettingsCardProps {
  readonly title: string;
  /** What it is good for. */
  readonly text?: string;
  /** The controls, which stand beside the title where there is room. */
  readonly children: ReactNode;
}

export function SettingsCard({ title, text, children }: SettingsCardProps) {
  return (
    <section className="tlm-card grid gap-x-12 gap-y-4 p-4 md:p-6 @3xl:grid-cols-[280px_minmax(0,720px)]">
      <div>
        <h2 className="mb-1 text-16 font-semibold">{title}</h2>
        {text && <p className="text-12 text-ink-3">{text}</p>}
      </div>
      <div>{children}</div>
    </section>
  );
}
