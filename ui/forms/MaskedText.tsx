interface MaskedTextProps {
  readonly value: string;
  readonly isRevealed: boolean;
  /** How many stand for the value, whatever its length. */
  readonly dots: number;
}

/** A secret to read: dots until it is revealed. Until then the page doesn't hold it. */
export function MaskedText({ value, isRevealed, dots }: MaskedTextProps) {
  if (isRevealed) return <span className="font-mono wrap-anywhere whitespace-pre-wrap">{value}</span>;
  return (
    <span className="select-none">
      <span className="tracking-[.12em]" aria-hidden="true">
        {'•'.repeat(dots)}
      </span>
      <span className="tlm-sr">Hidden</span>
    </span>
  );
}
