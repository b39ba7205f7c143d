import { ChevronDown, ChevronRight } from 'lucide-react';
import { type ReactNode, useEffect, useState } from 'react';
import { counted } from '#core/lib/counted.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';

interface BrowseAllProps {
  /** Contracts. */
  readonly count: number;
  /** Somebody types into a form that stands in the table alone. */
  readonly holdsForm: boolean;
  /** Takes a step that closes the form, unless something typed would be lost. */
  readonly leaveForm: (step: () => void) => void;
  readonly children: ReactNode;
}

const OPEN = 'contractsBrowseAllOpen';

/** Shows the table of all contracts, or hides it until it is asked for again. */
export function BrowseAll({ count, holdsForm, leaveForm, children }: BrowseAllProps) {
  const [isOpen, setIsOpen] = useState(() => (readStored(OPEN) ?? 'true') === 'true');
  useEffect(() => writeStored(OPEN, String(isOpen)), [isOpen]);
  const isShown = isOpen || holdsForm;
  const toggle = () => {
    if (holdsForm) leaveForm(() => setIsOpen(false));
    else setIsOpen(!isOpen);
  };
  const Icon = isShown ? ChevronDown : ChevronRight;
  return (
    <section className="mt-4" aria-label="Browse all">
      <button
        type="button"
        className="flex h-10 items-center gap-1.5 text-14 font-semibold"
        aria-expanded={isShown}
        onClick={toggle}
      >
        <Icon className="tlm-i" />
        Browse all
        <span className="text-12 font-normal text-ink-3">{counted(count, 'contract')}</span>
      </button>
      {isShown && children}
    </section>
  );
}
