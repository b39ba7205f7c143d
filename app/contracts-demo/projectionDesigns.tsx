/*
 * Judges a contract by where it is expected to end, not by what is used now. Nearly everything
 * here goes through endOf, which falls back to the current percent, and colorOf, which turns that
 * end into a colour. The tone style from the page is not used, so a colour here can differ from
 * the sample's own tone.
 */
import { Bar } from './Bar.tsx';
import { Dot } from './Dot.tsx';
import { INK } from './palette.ts';
import type { Sample } from './samples.ts';
import type { Variant } from './variant.ts';

/** Expected at the end of the window; what is used now where nothing is expected. */
const endOf = ({ percent, projectedPercent = percent }: Sample) => projectedPercent;

/**
 * Only falling short is marked: 49 is red, 50 to 89 yellow, and 90 or more green, so an end of 145
 * is green as well.
 */
function colorOf(sample: Sample): 'red' | 'yellow' | 'green' {
  const end = endOf(sample);
  if (end < 50) return 'red';
  return end < 90 ? 'yellow' : 'green';
}

/** Where things will stand at the end. */
export const projectionDesigns: readonly Variant[] = [
  {
    key: 'pace-bar',
    name: 'Pace bar + projected tick',
    // Reads the projection itself instead of endOf, so that no tick appears where nothing is
    // projected. An end of 155 puts the tick at 100, while its title still says 155%.
    draw(sample) {
      const { percent, projectedPercent: end } = sample;
      const tick = end !== undefined && { at: Math.min(end, 100), isDark: true, title: `Projected: ${end}%` };
      return <Bar parts={[{ to: Math.min(percent, 100), fill: colorOf(sample) }]} marks={tick ? [tick] : []} />;
    },
  },
  {
    key: 'pace-two-bars',
    name: 'Two bars: now + EOM projection',
    // Both bars share the colour of the end, so 40 used with 95 projected is green in both.
    draw(sample) {
      const fill = colorOf(sample);
      return (
        <span className="grid grid-cols-[auto_auto] items-center justify-start gap-x-1.5 text-11 leading-3 text-ink-3">
          now <Bar height={4} parts={[{ to: Math.min(sample.percent, 100), fill }]} />
          EOM <Bar height={4} parts={[{ to: Math.min(endOf(sample), 100), fill, isFaint: true }]} />
        </span>
      );
    },
  },
  {
    key: 'pace-gauge',
    name: 'Tri-zone gauge (under / on / over)',
    // The zones are fixed and only the mark moves; it stops at 150, the end of the span.
    draw: (sample) => (
      <Bar
        span={150}
        parts={[
          { to: 50, fill: 'red', isFaint: true },
          { from: 50, to: 110, fill: 'green', isFaint: true },
          { from: 110, to: 150, fill: 'red', isFaint: true },
        ]}
        marks={[{ at: Math.min(endOf(sample), 150), isDark: true }]}
      />
    ),
  },
  {
    key: 'pace-text',
    name: 'Pace text summary',
    // `remaining` replaces the whole sentence where a sample has one.
    draw: (sample) => (
      <span className={INK[colorOf(sample)]}>
        {sample.remaining ?? `${sample.percent}% now, ${endOf(sample)}% EOM`}
      </span>
    ),
  },
  {
    key: 'pace-dot-text',
    name: 'Dot (EOM-aware) + text',
    draw: (sample) => (
      <span className="flex items-center gap-1.5">
        <Dot fill={colorOf(sample)} /> {sample.remaining ?? `${endOf(sample)}% EOM`}
      </span>
    ),
  },
  {
    key: 'pace-arrow',
    name: 'Arrow + short/over delta',
    // From 90 to 110 counts as on track, both included. The limits differ from those of colorOf:
    // an end of 80 is red here, "20% short", but yellow there, and above 110 turns yellow instead
    // of green.
    draw(sample) {
      const { remaining } = sample;
      const end = endOf(sample);
      if (end > 110) return <span className={INK.yellow}>{`↑ ${end - 100}% over`}</span>;
      if (end >= 90) return <span className={INK.green}>{`✓ ${remaining ?? 'on track'}`}</span>;
      return <span className={INK.red}>{`↓ ${100 - end}% short${remaining ? ` (${remaining})` : ''}`}</span>;
    },
  },
];
