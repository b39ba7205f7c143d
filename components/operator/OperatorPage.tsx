import { Lock } from 'lucide-react';
import type { ReactNode } from 'react';

interface OperatorPageProps {
  readonly title: string;
  /** Stand beside the title. */
  readonly tools?: ReactNode;
  /** What the page is good for. */
  readonly text?: ReactNode;
  /** From `useOperatorRequest`. */
  readonly isRefused: boolean;
  /** What everybody but operators reads in place of the page. */
  readonly refusal?: string;
  readonly children: ReactNode;
}

/** A page for the staff that runs this deployment. */
export function OperatorPage({
  title,
  tools,
  text,
  isRefused,
  refusal = 'Platform superadmin only.',
  children,
}: OperatorPageProps) {
  if (isRefused) {
    return (
      <main className="tlm-main">
        <section className="tlm-empty mt-24">
          <Lock className="tlm-i" />
          <h1 className="font-medium text-ink">{refusal}</h1>
        </section>
      </main>
    );
  }
  return (
    <main className="tlm-main">
      <div tabIndex={-1} className="mx-auto max-w-[880px] outline-none">
        <header className="mb-1 flex min-h-8 flex-wrap items-center gap-x-3 gap-y-2">
          <h1 className="mr-auto text-20 font-semibold">{title}</h1>
          {tools}
        </header>
        {text && <p className="text-ink-3">{text}</p>}
        {children}
      </div>
    </main>
  );
}
