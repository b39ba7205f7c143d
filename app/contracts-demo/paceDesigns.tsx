/*
 * Compares what is used with what an even pace would have used by today. Each draw passes its
 * sample through paceIn, which derives the elapsed share from the projection, and then shows the
 * two figures as bars, rings or words. The designs ignore the tone style that the page hands them,
 * since their colours follow the pace.
 */
import { Bar } from './Bar.tsx';
import { paceOf } from './pace.ts';
import { type Fill, INK, PALETTE, TONE_STYLES } from './palette.ts';
import { Rings } from './Rings.tsx';
import type { Sample } from './samples.ts';
import type { Variant } from './variant.ts';

/**
 * The look belongs to the tone of the pace, not to `sample.state`: a sample marked 'warn' with 67
 * used and 155 projected has the ratio 1.55 and looks 'safe'. Without a projection the tone is
 * 'safe' too, so a design that must not claim a good pace has to test `shouldBe` first.
 */
const paceIn = ({ percent, projectedPercent }: Sample) => {
  const pace = paceOf(percent, projectedPercent);
  return { ...pace, look: TONE_STYLES[pace.state] };
};

/** Pixels from the centre to either end. */
const HALF = 64;

/** Where things stand, against where they should be today. */
export const paceDesigns: readonly Variant[] = [
  {
    key: 'should-be-bar',
    name: "Bar with 'should-be' ghost + target tick",
    // Without a pace `shouldBe` falls back to 0, which leaves the ghost no length while the bar
    // and its tick are still drawn.
    draw(sample) {
      const { shouldBe = 0, look } = paceIn(sample);
      return (
        <Bar
          span={150}
          parts={[
            { to: shouldBe, fill: 'grey', isFaint: true },
            { to: Math.min(sample.percent, 150), fill: look.fill },
          ]}
          marks={[{ at: 100 }]}
        />
      );
    },
  },
  {
    key: 'pace-delta-bar',
    name: 'Centered pace-delta bar (+/- from today)',
    // The bar grows from the centre, leftwards when behind, because `right: HALF` pins its right
    // end there. HALF has to stay half of the w-32 track, which is 128 pixels.
    draw(sample) {
      const { shouldBe } = paceIn(sample);
      if (!shouldBe) return '—';
      const delta = sample.percent - shouldBe;
      const size = Math.abs(delta);
      // Being far ahead is a warning as well: 67 used against 43.2 is 23.8 ahead, hence yellow.
      const fill: Fill = delta < 0 ? 'red' : size > 20 ? 'yellow' : 'green';
      const side = delta < 0 ? { right: HALF } : { left: HALF };
      return (
        <span
          title={`${delta < 0 ? 'Behind' : 'Ahead'} by ${Math.round(size)}%`}
          className="relative block h-2 w-32 rounded-full bg-fill-strong"
        >
          <span className="absolute -inset-y-0.5 left-1/2 w-px bg-field" />
          <span
            className="absolute inset-y-0"
            style={{ ...side, width: (size / Math.max(50, size)) * HALF, backgroundColor: PALETTE[fill] }}
          />
        </span>
      );
    },
  },
  {
    key: 'action-chip',
    name: 'Action chip (Keep pace / Push / Urgent)',
    // The test for 1.15 must come before the one for 'safe', which begins at a ratio of 1 and
    // would swallow it. For 45 used and 98 projected, 45.9 should be used, so the chip asks for 1
    // percent more.
    draw(sample) {
      const { shouldBe, ratio, state } = paceIn(sample);
      if (!ratio || !shouldBe) return '—';
      const missing = Math.round(shouldBe - sample.percent);
      if (ratio > 1.15) return <span className="tlm-badge badge-warning">Ease up</span>;
      if (state === 'safe') return <span className="tlm-badge badge-success">Keep pace</span>;
      if (state === 'warn') return <span className="tlm-badge badge-warning">{`Push (+${missing}%)`}</span>;
      return <span className="tlm-badge badge-danger">{`Urgent push (+${missing}%)`}</span>;
    },
  },
  {
    key: 'elapsed-ring',
    name: 'Dual ring: elapsed vs actual',
    // Both rings are capped at a full turn; the outer one is the time that has passed.
    draw(sample) {
      const { shouldBe, look } = paceIn(sample);
      if (!shouldBe) return '—';
      return (
        <Rings
          rings={[
            { radius: 9, percent: Math.min(shouldBe, 100), fill: 'grey' },
            { radius: 6, percent: Math.min(sample.percent, 100), fill: look.fill },
          ]}
        />
      );
    },
  },
  {
    key: 'gap-text',
    name: 'Signed gap text (+/-% vs pace)',
    draw(sample) {
      const { shouldBe, look } = paceIn(sample);
      if (!shouldBe) return <span className={INK.grey}>—</span>;
      // toFixed brings its own minus, so only the plus is added; 30 - 37.5 reads -8%, and no gap
      // reads +0%.
      const gap = sample.percent - shouldBe;
      return <span className={look.text}>{`${gap < 0 ? '' : '+'}${gap.toFixed(0)}% vs pace`}</span>;
    },
  },
];
