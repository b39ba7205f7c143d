import { ChevronDown, ChevronRight } from 'lucide-react';
import { type ReactNode, useEffect, useState } from 'react';
import { partsAt, type UnsentKind } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';

interface FoldedSectionProps {
  readonly title: string;
  /** What it is good for, or what is in it. */
  readonly note: string;
  /** What is typed in it. */
  readonly kind: UnsentKind;
  readonly children: ReactNode;
}

/** A card below the work, for what is rarely needed: closed until somebody opens it, or has left words in it. */
export function FoldedSection({ title, note, kind, children }: FoldedSectionProps) {
  const [isOpen, setIsOpen] = useState(false);
  useEffect(() => {
    const openLeft = () => [...unsentTexts.now().keys()].some((place) => partsAt(kind, place)) && setIsOpen(true);
    void unsentTexts.whenRead().then(openLeft);
  }, [kind]);
  const Chevron = isOpen ? ChevronDown : ChevronRight;
  return (
    <section className="tlm-card @container">
      <h2>
        <button
          type="button"
          aria-expanded={isOpen}
          className="flex min-h-12 w-full items-center gap-2.5 px-4 py-3 text-left md:px-6"
          onClick={() => setIsOpen(!isOpen)}
        >
          <Chevron className="tlm-i flex-none text-ink-3" />
          <span className="flex min-w-0 flex-wrap items-baseline gap-x-2.5">
            <span className="text-16 font-semibold">{title}</span>
            <small className="text-12 font-normal text-ink-3">{note}</small>
          </span>
        </button>
      </h2>
      {isOpen && <div className="px-4 pt-2 pb-4 md:px-6 md:pb-6">{children}</div>}
    </section>
  );
}
