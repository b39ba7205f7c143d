import { type ReactNode, useState } from 'react';
import { CopyButton } from './CopyButton.tsx';
import { MaskedText } from './MaskedText.tsx';
import { RevealButton } from './RevealButton.tsx';

interface ValueLineProps {
  readonly label: string;
  /** How the label is written before the value, where its buttons name it otherwise: "Backup PIN:". */
  readonly term?: string;
  readonly value: string;
  /** How many stand for a value that is masked. */
  readonly dots?: number;
  /** Off for a masked value that can only be copied. */
  readonly canReveal?: boolean;
  readonly canCopy?: boolean;
  /** In place of the toast "Password copied". */
  readonly copy?: (value: string) => unknown;
  /** In place of the text of a value that is not masked: a link. */
  readonly children?: ReactNode;
}

/** A value of a `dl` with its label before it and what can be done with it at the right. */
export function ValueLine({
  label,
  term = label,
  value,
  dots,
  canReveal = true,
  canCopy = true,
  copy,
  children,
}: ValueLineProps) {
  const [isRevealed, setIsRevealed] = useState(false);
  return (
    <div className="grid min-h-8 grid-cols-[84px_minmax(0,1fr)_auto] items-center gap-x-2 py-1 pointer-coarse:min-h-10">
      <dt className="text-12 wrap-anywhere text-ink-3">{term}</dt>
      <dd className="min-w-0 wrap-anywhere">
        {dots === undefined ? (children ?? value) : <MaskedText value={value} isRevealed={isRevealed} dots={dots} />}
      </dd>
      <dd className="flex pointer-coarse:gap-2">
        {dots !== undefined && canReveal && (
          <RevealButton label={label} isRevealed={isRevealed} onToggle={() => setIsRevealed(!isRevealed)} />
        )}
        {canCopy && <CopyButton label={label} value={value} copy={copy} />}
      </dd>
    </div>
  );
}
