/*
 * Draws a sample's percent of its limit so that the share past 100 stands out. Bars and rings
 * split the percent at 100, clamp both shares and give the excess dark red; the pips run on past
 * ten, and the text designs switch on percent > 100. No design keeps state: each draw reads the
 * sample and the tone style it is handed.
 */
import { Bar } from './Bar.tsx';
import { Dot } from './Dot.tsx';
import { Pips } from './Pips.tsx';
import { Rings } from './Rings.tsx';
import type { Variant } from './variant.ts';

/** How far over the limit something is. */
export const overageDesigns: readonly Variant[] = [
  {
    key: 'overage-bar',
    name: 'Bar + red overage past 100%',
    // At 130 percent the tone fill ends at 100 and dark red runs from 100 to 130; the excess stops
    // at the span of 150.
    draw: ({ percent }, { fill }) => (
      <Bar
        span={150}
        parts={[
          { to: Math.min(percent, 100), fill },
          { from: 100, to: Math.min(percent, 150), fill: 'darkRed' },
        ]}
        marks={[{ at: 100 }]}
      />
    ),
  },
  {
    key: 'overage-segmented',
    name: 'Segmented + red overflow pips',
    // Fifteen pips of ten percent reach 150; 145 gives 14.5, which rounds to 15.
    draw: ({ percent }, { fill }) => <Pips count={15} lit={Math.round(percent / 10)} fill={fill} />,
  },
  {
    key: 'overage-donut',
    name: 'Donut with outer overage ring',
    // The outer ring starts again from zero at the limit: 130 percent fills it to 30, and 200
    // closes it.
    draw: ({ percent }, { fill }) => (
      <Rings
        rings={[
          { radius: 7, percent: Math.min(percent, 100), fill },
          { radius: 10, percent: Math.min(percent - 100, 100), fill: 'darkRed', hasTrack: false },
        ]}
      />
    ),
  },
  {
    key: 'overage-double-bar',
    name: 'Stacked cap + overage bars',
    // The excess counts double, so 130 percent fills the lower bar to 60 and 150 fills it.
    draw: ({ percent }, { fill }) => (
      <span className="grid gap-0.5">
        <Bar height={4} parts={[{ to: Math.min(percent, 100), fill }]} />
        <Bar height={3} isDashed parts={[{ to: Math.min(2 * (percent - 100), 100), fill: 'darkRed' }]} />
      </span>
    ),
  },
  {
    key: 'delta-text',
    name: 'Delta text only (↑ over / left)',
    // The dash depends on the tone, not on a missing text: without `remaining`, a sample over its
    // limit shows the arrow alone.
    draw: ({ state, percent, remaining }, s) =>
      state === 'none' ? (
        '—'
      ) : (
        <span className={s.text}>
          {percent > 100 && <b className="text-danger-ink">↑</b>} {remaining}
        </span>
      ),
  },
  {
    key: 'dot-delta',
    name: 'Dot + delta (pulse when over)',
    // Exactly 100 is not over yet and keeps the tone's fill.
    draw: ({ percent, remaining }, { fill }) => {
      const isOver = percent > 100;
      return (
        <span className={`flex items-center gap-1.5 ${isOver ? 'font-semibold text-danger-ink' : ''}`}>
          <Dot fill={isOver ? 'darkRed' : fill} isPulsing={isOver} /> {remaining ?? '—'}
        </span>
      );
    },
  },
];
