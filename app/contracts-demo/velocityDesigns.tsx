/*
 * Draws bars whose colour tells the pace, with marks for today and for the limit. `used` supplies
 * the filled parts and marksOf the marks; the zoned bar puts pale grounds before the same parts.
 * The pace comes from the percent and its projection, so the tone style from the page plays no
 * role.
 */
import type { ComponentProps } from 'react';
import { Bar } from './Bar.tsx';
import { paceColor, paceOf } from './pace.ts';
import type { Sample } from './samples.ts';
import type { Variant } from './variant.ts';

/**
 * The bars' span and the clamps share this value and have to agree: 145 percent ends at 140.
 */
const SPAN = 140;
/**
 * Derived from Bar's props, so a change there is checked here as well.
 */
type Parts = ComponentProps<typeof Bar>['parts'];

/**
 * Undefined without a projection and also when nothing is used; callers test for both at once.
 */
const shouldBeIn = ({ percent, projectedPercent }: Sample) => paceOf(percent, projectedPercent).shouldBe;

/** What is used, and what goes over the limit. */
const used = ({ percent, projectedPercent }: Sample): Parts => [
  { to: Math.min(percent, 100), fill: paceColor(percent, projectedPercent).fill },
  { from: 100, to: Math.min(percent, SPAN), fill: 'darkRed' },
];

/**
 * The target is marked even without a pace. For 67 used and 155 projected, today stands at 43.2.
 */
function marksOf(sample: Sample, hasLabels: boolean) {
  const shouldBe = shouldBeIn(sample);
  // Spreading `false` adds nothing, so the label key is absent without labels; `as const` keeps
  // 'right' a literal type.
  const target = { at: 100, title: 'Target (100%)', side: 'right', ...(hasLabels && { label: 'target' }) } as const;
  if (!shouldBe) return [target];
  const at = Math.min(shouldBe, SPAN);
  return [{ at, isDark: true, title: 'Should be here today', ...(hasLabels && { label: 'today' }) }, target];
}

/** As those of the pace, with the limit and what lies beyond it. */
export const velocityDesigns: readonly Variant[] = [
  {
    key: 'velocity-bar',
    name: 'Velocity bar (color by pace, blue=behind, red=over)',
    draw: (sample) => <Bar span={SPAN} parts={used(sample)} marks={marksOf(sample, false)} />,
  },
  {
    key: 'velocity-bar-labeled',
    name: "Velocity bar + 'today' / 'target' labels",
    draw: (sample) => <Bar span={SPAN} parts={used(sample)} marks={marksOf(sample, true)} />,
  },
  {
    key: 'zone-bar',
    name: 'Zoned bar (blue → green → red backgrounds)',
    // Today is the border between blue and green: at 43.2 blue ends and green runs on to 100.
    // Without a pace blue has no length, green starts at 0, and the mark is left out.
    draw(sample) {
      const shouldBe = shouldBeIn(sample);
      return (
        <Bar
          span={SPAN}
          parts={[
            { to: shouldBe ?? 0, fill: 'paleBlue' },
            { from: shouldBe ?? 0, to: 100, fill: 'paleGreen' },
            { from: 100, to: SPAN, fill: 'paleRed' },
            ...used(sample),
          ]}
          marks={shouldBe ? [{ at: shouldBe, isDark: true }] : []}
        />
      );
    },
  },
];
