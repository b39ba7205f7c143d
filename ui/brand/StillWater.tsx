import { BrandWordmark } from './BrandWordmark.tsx';
import type { PageMiddleProps } from './PageMiddle.tsx';

const RIPPLES = [90, 170, 270, 390, 530, 690, 870, 1070];

/** The calm ground of the sign-in and loading screens: rings on water below the horizon, with the wordmark above what is shown. */
export function StillWater({ isWide = false, children }: PageMiddleProps) {
  return (
    <div className="grid min-h-dvh place-items-center">
      <svg
        className="fixed inset-0 size-full forced-colors:hidden"
        viewBox="0 0 1440 900"
        preserveAspectRatio="xMidYMax slice"
        aria-hidden="true"
        fill="none"
      >
        <defs>
          <linearGradient id="still-water" x2="0" y2="1">
            <stop stopColor="var(--tlm-canvas)" />
            <stop offset="1" stopColor="var(--tlm-well)" />
          </linearGradient>
          <clipPath id="below-horizon">
            <rect y="560" width="1440" height="340" />
          </clipPath>
        </defs>
        <rect y="560" width="1440" height="340" fill="url(#still-water)" />
        <path d="M0 560h1440" stroke="var(--tlm-line)" />
        <g clipPath="url(#below-horizon)" stroke="var(--tlm-fill-strong)" strokeWidth="1.25">
          {RIPPLES.map((radius, ring) => (
            <ellipse key={radius} cx="720" cy="690" rx={radius} ry={radius * 0.16} opacity={1 - ring * 0.115} />
          ))}
        </g>
      </svg>
      <main className={`relative max-w-[calc(100vw-32px)] pb-8 ${isWide ? 'w-120' : 'w-100'}`}>
        <BrandWordmark style={{ fontSize: 27, lineHeight: '48px', marginBottom: 16 }} />
        {children}
      </main>
    </div>
  );
}
