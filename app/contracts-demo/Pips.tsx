import { type Fill, PALETTE } from './palette.ts';

interface PipsProps {
  readonly count: number;
  readonly lit: number;
  readonly fill: Fill;
}

/** A row of small blocks. Those after the tenth stand apart: they are over the limit. */
export function Pips({ count, lit, fill }: PipsProps) {
  return (
    <span className="flex gap-0.5">
      {Array.from({ length: count }, (_, at) => {
        const [isLit, isOver] = [at < lit, at >= 10];
        const unlit = isOver ? 'border border-dashed border-field' : 'bg-fill-strong';
        return (
          <span
            key={at}
            data-lit={isLit}
            className={`h-2.5 w-1.5 rounded-[1px] ${isLit ? '' : unlit} ${at === 10 ? 'ml-1' : ''}`}
            style={{ backgroundColor: isLit ? PALETTE[isOver ? 'darkRed' : fill] : undefined }}
          />
        );
      })}
    </span>
  );
}
