import { type Fill, PALETTE } from './palette.ts';

interface Ring {
  /** Pixels. */
  readonly radius: number;
  /** Covered, from the top. */
  readonly percent: number;
  readonly fill: Fill;
  /** An outer ring may lie on nothing. */
  readonly hasTrack?: boolean;
}

const TRACK = '#e5e7eb';

/** Rings around one centre. */
export function Rings({ rings }: { readonly rings: readonly Ring[] }) {
  return (
    <svg width="24" height="24" viewBox="-12 -12 24 24" fill="none" strokeWidth="2.5" aria-hidden="true">
      {rings.map(({ radius, percent, fill, hasTrack = true }) => (
        <g key={radius} transform="rotate(-90)">
          {hasTrack && <circle r={radius} stroke={TRACK} />}
          {percent > 0 && (
            <circle r={radius} stroke={PALETTE[fill]} pathLength="100" strokeDasharray={`${percent} 100`} />
          )}
        </g>
      ))}
    </svg>
  );
}
