/*
 * Draws a heading whose button folds its content in and out. The content is mounted only while
 * open, so state inside it is lost on folding.
 */
import { ChevronDown, ChevronUp } from 'lucide-react';
import { type ReactNode, useId, useState } from 'react';

interface HelpSectionProps {
  readonly title: string;
  readonly defaultOpen?: boolean;
  readonly children: ReactNode;
}

/** A part of the help that unfolds. */
export function HelpSection({ title, defaultOpen = false, children }: HelpSectionProps) {
  const bodyId = useId();
  // defaultOpen counts for the first render only; a later change of the prop doesn't move a
  // section that is already there.
  const [isOpen, setIsOpen] = useState(defaultOpen);
  const Mark = isOpen ? ChevronUp : ChevronDown;
  return (
    <section className="border-t border-line">
      <h4>
        <button
          type="button"
          className="flex min-h-10 w-full items-center gap-2 text-left font-medium hover:text-primary-ink"
          aria-expanded={isOpen}
          aria-controls={bodyId}
          onClick={() => setIsOpen(!isOpen)}
        >
          <span className="min-w-0 flex-1">{title}</span>
          <Mark className="tlm-i text-ink-3" />
        </button>
      </h4>
      {isOpen && (
        <div id={bodyId} className="grid gap-3 pb-4 text-ink-2 *:min-w-0">
          {children}
        </div>
      )}
    </section>
  );
}
