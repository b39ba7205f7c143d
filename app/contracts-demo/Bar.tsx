import { type Fill, PALETTE } from './palette.ts';

interface Part {
  /** Percent of the limit. */
  readonly from?: number;
  readonly to: number;
  readonly fill: Fill;
  readonly isFaint?: boolean;
}

interface Mark {
  /** Percent of the limit. */
  readonly at: number;
  readonly isDark?: boolean;
  readonly title?: string;
  /** Stands above it, on the side where there is room. */
  readonly label?: string;
  readonly side?: 'left' | 'right';
}

interface BarProps {
  /** What its full width stands for, in percent of the limit. */
  readonly span?: number;
  /** Pixels. */
  readonly height?: number;
  readonly isDashed?: boolean;
  /** From the back. */
  readonly parts: readonly Part[];
  readonly marks?: readonly Mark[];
}

/** A bar 128 pixels wide, with marks across it. */
export function Bar({ span = 100, height = 8, isDashed = false, parts, marks = [] }: BarProps) {
  const place = (percent: number) => `${(percent / span) * 100}%`;
  const hasLabels = marks.some(({ label }) => label);
  return (
    <span className={`relative block w-32 ${hasLabels ? 'mt-3' : ''}`} style={{ height }}>
      {isDashed && <span className="absolute inset-0 rounded-full border border-dashed border-field" />}
      <span className={`absolute inset-0 overflow-hidden rounded-full ${isDashed ? '' : 'bg-fill-strong'}`}>
        {parts
          .filter(({ from = 0, to }) => to > from)
          .map(({ from = 0, to, fill, isFaint }, at) => (
            <span
              key={at}
              className={`absolute inset-y-0 ${isFaint ? 'opacity-40' : ''}`}
              style={{ left: place(from), width: place(to - from), backgroundColor: PALETTE[fill] }}
            />
          ))}
      </span>
      {marks.map(({ at, isDark, title, label, side = 'left' }) => (
        <span
          key={`${at} ${title}`}
          title={title}
          className={`absolute -inset-y-0.5 w-0.5 -translate-x-1/2 ${isDark ? 'bg-ink' : 'bg-field'}`}
          style={{ left: place(at) }}
        >
          {label && (
            <small
              className={`absolute bottom-full px-0.5 text-[9px] leading-3 text-ink-3 ${side === 'left' ? 'right-0' : 'left-0'}`}
            >
              {label}
            </small>
          )}
        </span>
      ))}
    </span>
  );
}
