import { type ReactNode, useMemo } from 'react';
import { Area, AreaChart, CartesianGrid, Tooltip, XAxis, YAxis } from 'recharts';

interface Place {
  readonly name: string;
  readonly values: Readonly<Record<string, number>>;
}

interface AreaGraphProps {
  /** For who doesn't see it. */
  readonly label: string;
  readonly lines: readonly { readonly key: string; readonly color: string }[];
  /** From left to right; the last one is drawn as a forecast. Keep the same list while nothing changes. */
  readonly places: readonly Place[];
  /** Of the words at the axes. */
  readonly ink: string;
  readonly formatValue: (value: number) => string;
  /** Stands beside a place while the pointer or the keyboard is there. */
  readonly renderHint: (place: number) => ReactNode;
}

/** Milliseconds. Nothing moves for who asks for less motion. */
const MOTION = 300;

/** Values over time, as straight lines with an area below each. Arrow keys go from place to place. */
export default function AreaGraph({ label, lines, places, ink, formatValue, renderHint }: AreaGraphProps) {
  const data = useMemo(() => places.map(toParts), [places]);
  const tick = { fill: ink, fontSize: 11, fontFamily: 'var(--tlm-font)' };
  return (
    <AreaChart
      responsive
      aria-label={label}
      // A hint left from a wider window would widen the whole page.
      className="h-full w-full overflow-x-clip [&>svg]:-outline-offset-2 [&>svg:not(:focus-visible)]:outline-none"
      data={data}
      margin={{ top: 8, right: 32, bottom: 0, left: 8 }}
    >
      <CartesianGrid vertical={false} stroke="var(--tlm-line)" />
      <XAxis dataKey="name" tick={tick} tickLine={false} axisLine={false} tickMargin={8} minTickGap={16} />
      <YAxis width="auto" tick={tick} tickLine={false} axisLine={false} tickFormatter={formatValue} />
      <Tooltip
        animationDuration={MOTION / 2}
        cursor={{ stroke: ink, strokeDasharray: '3 3' }}
        content={({ active, activeIndex }) => active && activeIndex != null && renderHint(Number(activeIndex))}
      />
      {lines.flatMap(({ key, color }) =>
        (['sure', 'forecast'] as const).map((part) => (
          <Area
            key={`${part} ${key}`}
            type="linear"
            dataKey={`${part} ${key}`}
            stroke={color}
            strokeWidth={2.5}
            strokeLinecap="round"
            strokeDasharray={part === 'forecast' ? '2 6' : undefined}
            fill={color}
            fillOpacity={0.07}
            activeDot={{ r: 4.5, stroke: 'var(--tlm-surface)', strokeWidth: 2 }}
            animationDuration={MOTION}
          />
        )),
      )}
    </AreaChart>
  );
}

/** Each line has two parts, which meet at the last place but one. */
function toParts({ name, values }: Place, at: number, { length }: readonly Place[]) {
  const isIn = { sure: at < length - 1 || length === 1, forecast: at >= length - 2 && length > 1 };
  const parts = Object.entries(values).flatMap(([key, value]) => [
    [`sure ${key}`, isIn.sure ? value : null],
    [`forecast ${key}`, isIn.forecast ? value : null],
  ]);
  return { name, ...(Object.fromEntries(parts) as Readonly<Record<string, number | null>>) };
}
