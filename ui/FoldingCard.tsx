import { ChevronDown, ChevronRight } from 'lucide-react';
import { type ReactNode, useState } from 'react';

interface FoldingCardProps {
  readonly title: string;
  /** Stands beside the title, folded or not. */
  readonly text: string;
  readonly children: ReactNode;
}

/** A settings card for what is seldom changed: folded until somebody opens it. */
export function FoldingCard({ title, text, children }: FoldingCardProps) {
  const [isOpen, setIsOpen] = useState(false);
  const Chevron = isOpen ? ChevronDown : ChevronRight;
  return (
    <section className="tlm-card">
      <h2>
        <button
          type="button"
          className="flex min-h-12 w-full flex-wrap items-center gap-x-2.5 px-4 py-3 text-left md:px-6"
          aria-expanded={isOpen}
          onClick={() => setIsOpen(!isOpen)}
        >
          <Chevron className="tlm-i text-ink-3" />
          <span className="text-16 font-semibold">{title}</span>
          <span className="text-12 font-normal text-ink-3">{text}</span>
        </button>
      </h2>
      {isOpen && <div className="px-4 pb-4 md:px-6 md:pb-6">{children}</div>}
    </section>
  );
}
