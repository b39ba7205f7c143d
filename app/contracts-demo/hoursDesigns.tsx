import { Bar } from './Bar.tsx';
import { Dot } from './Dot.tsx';
import { projectedHours } from './pace.ts';
import { type Fill, INK } from './palette.ts';
import type { Sample } from './samples.ts';
import type { Variant } from './variant.ts';

const NONE = <span className={INK.grey}>—</span>;

/** Hours against their target; nothing without one. */
function hoursIn({ currentHours: current, targetHours: target, shouldBeHours: shouldBe }: Sample) {
  if (!target) return undefined;
  return {
    current,
    target,
    isOver: current > target,
    isBehind: shouldBe !== undefined && current < 0.85 * shouldBe,
    /** What is left, or over. */
    rest: Math.abs(target - current).toFixed(1),
    percentOf: (hours: number) => (hours / target) * 100,
  };
}

function workerText(sample: Sample) {
  const hours = hoursIn(sample);
  if (!hours) return NONE;
  const { isOver, isBehind, rest } = hours;
  const { window = 'week' } = sample;
  if (isOver) return <span className={INK.red}>{`${rest} hrs over this ${window}`}</span>;
  if (isBehind) return <span className={INK.blue}>{`${rest} hrs left · behind pace`}</span>;
  return <span>{`${rest} hrs left this ${window}`}</span>;
}

/** For those who do the work: the hours that they still have. */
export const hoursDesigns: readonly Variant[] = [
  { key: 'worker-hours-text', name: 'Hours left / over (worker-focused text)', draw: workerText },
  {
    key: 'worker-hours-colored',
    name: 'Hours left / over + pace dot',
    draw(sample) {
      const hours = hoursIn(sample);
      if (!hours) return NONE;
      return (
        <span className="flex items-center gap-1.5">
          <Dot fill={hours.isOver ? 'red' : hours.isBehind ? 'blue' : 'green'} /> {workerText(sample)}
        </span>
      );
    },
  },
  { key: 'bar-hours-left', name: "Bar + 'hrs left' (charcoal when over)", draw: drawHoursLeft },
  {
    key: 'bar-hours-left-partial',
    name: "Bar + 'hrs left', charcoal segment past 100%",
    draw(sample) {
      const hours = hoursIn(sample);
      if (!hours) return NONE;
      const { current, isOver, isBehind, rest, percentOf } = hours;
      const used = percentOf(current);
      return (
        <span className="grid gap-1">
          <Bar
            span={140}
            parts={[
              { to: Math.min(used, 100), fill: isBehind && !isOver ? 'blue' : 'green' },
              { from: 100, to: Math.min(used, 140), fill: 'charcoal' },
            ]}
            marks={[{ at: 100 }]}
          />
          {isOver ? (
            <b>{`${rest} hrs over`}</b>
          ) : (
            <span className={isBehind ? INK.blue : ''}>{`${rest} hrs left`}</span>
          )}
        </span>
      );
    },
  },
];

/** The most telling one: what is used, what it comes to, and what that means. */
function drawHoursLeft(sample: Sample) {
  const hours = hoursIn(sample);
  if (!hours) return NONE;
  const { current, target, isOver, isBehind, rest, percentOf } = hours;
  if (isOver) {
    return (
      <span className="grid gap-1">
        <Bar parts={[{ to: 100, fill: 'charcoal' }]} />
        <b>{`${rest} hrs over`}</b>
      </span>
    );
  }
  const projected = projectedHours(current, target, sample.shouldBeHours);
  const isProjectedOver = projected > 1.05 * target;
  const span = isProjectedOver ? 140 : 100;
  const end = Math.min(percentOf(projected), span);
  const look: { readonly fill: Fill; readonly ink: string; readonly suffix: string } = isProjectedOver
    ? { fill: 'yellow', ink: INK.yellow, suffix: ` · projected ${(projected - target).toFixed(1)} over` }
    : isBehind
      ? { fill: 'blue', ink: INK.blue, suffix: ' · behind pace' }
      : { fill: 'green', ink: INK.grey, suffix: '' };
  const used = percentOf(current);
  return (
    <span className="grid gap-1">
      <Bar
        span={span}
        parts={[
          { from: used, to: projected > current + 0.05 ? Math.min(end, 100) : used, fill: look.fill, isFaint: true },
          { from: 100, to: end, fill: 'charcoal', isFaint: true },
          { to: used, fill: look.fill },
        ]}
        marks={isProjectedOver ? [{ at: 100 }] : []}
      />
      <span className={look.ink}>{`${rest} hrs left${look.suffix}`}</span>
    </span>
  );
}
