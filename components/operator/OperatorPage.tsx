import { Lock, type LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';

interface OperatorPageProps {
  readonly Icon?: LucideIcon;
  readonly title: string;
  /** Small, behind the title. */
  readonly note?: string | false;
  /** Stand beside the title. */
  readonly tools?: ReactNode;
  /** What the page is good for. */
  readonly text?: ReactNode;
  /** From `useOperatorRequest`. */
  readonly isRefused: boolean;
  /** What everybody but operators reads in place of the page. */
  readonly refusal?: ReactNode;
  readonly children: ReactNode;
}

const REFUSAL = (
  <>
    <Lock className="tlm-i" />
    <h1 className="font-medium text-ink">Platform superadmin only.</h1>
  </>
);

/** A page for the staff that runs this deployment. */
export function OperatorPage({
  Icon,
  title,
  note,
  tools,
  text,
  isRefused,
  refusal = REFUSAL,
  children,
}: OperatorPageProps) {
  if (isRefused) {
    return (
      <main className="tlm-main">
        <section className="tlm-empty mt-24">{refusal}</section>
      </main>
    );
  }
  return (
    <main className="tlm-main">
      <div tabIndex={-1} className="mx-auto max-w-[880px] outline-none">
        <header className="mb-1 max-md:mb-2 flex min-h-8 flex-wrap items-center gap-x-3 gap-y-2">
          {Icon && <Icon className="tlm-i tlm-i-20 flex-none text-ink-3" />}
          <h1 className="text-20 font-semibold">{title}</h1>
          {note && <small className="text-13 text-ink-3">{note}</small>}
          <span className="flex-1" /> {/* or tools in a line of their own would stand at its end */}
          {tools && <div className="flex flex-wrap items-center gap-x-3 gap-y-2">{tools}</div>}
        </header>
        {text && <p className="text-ink-3">{text}</p>}
        {children}
      </div>
    </main>
  );
}
