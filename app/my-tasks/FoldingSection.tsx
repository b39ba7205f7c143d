import { ChevronDown, ChevronRight, type LucideIcon } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { tintOf } from '#core/lib/colors.ts';
import { useSelect } from '#core/store/useAppContext.ts';

const TONES = {
  red: '#f1416c',
  orange: '#f97316',
  amber: '#ffc700',
  blue: '#3b82f6',
  indigo: '#6366f1',
  purple: '#7239ea',
  pink: '#ec4899',
  slate: '#64748b',
  grey: '#9ca3af',
} as const;

export type SectionTone = keyof typeof TONES;

interface FoldingSectionProps {
  readonly title: string;
  readonly tone: SectionTone;
  readonly Icon?: LucideIcon;
  /** How many tasks it holds, folded or not. */
  readonly count: number;
  /** Cannot be folded. */
  readonly isFixed?: boolean;
  /** What is used by keys stands in here: the section unfolds as that comes in. */
  readonly isInUse?: boolean;
  /** The tasks: a `TaskList`, or rows of the feed. */
  readonly children: ReactNode;
}

/** Tasks that have one thing in common, under a coloured heading that folds them away. Nothing without tasks. */
export function FoldingSection({ title, tone, Icon, count, isFixed, isInUse = false, children }: FoldingSectionProps) {
  const [isFolded, setIsFolded] = useState(false);
  const [wasInUse, setWasInUse] = useState(isInUse);
  if (wasInUse !== isInUse) {
    setWasInUse(isInUse);
    if (isInUse) setIsFolded(false);
  }
  const isDark = useSelect('dark', Boolean);
  if (count === 0) return null;

  const Chevron = isFolded ? ChevronRight : ChevronDown;
  const heading = (
    <>
      {!isFixed && <Chevron className="tlm-i tlm-i-14" />}
      {Icon && <Icon className="tlm-i tlm-i-14" />}
      {`${title} (${count.toLocaleString()})`}
    </>
  );
  const look = {
    className: 'flex h-8 w-full items-center gap-2 rounded-control px-3 text-left text-12 font-semibold',
    style: tintOf(TONES[tone], isDark),
  };
  return (
    <section className="mt-4 first:mt-0">
      <h2>
        {isFixed ? (
          <span {...look}>{heading}</span>
        ) : (
          <button {...look} type="button" aria-expanded={!isFolded} onClick={() => setIsFolded(!isFolded)}>
            {heading}
          </button>
        )}
      </h2>
      {!isFolded && <div className="mt-1">{children}</div>}
    </section>
  );
}
