import { type PointerEvent, useMemo, useState } from 'react';
import type { ActivityBand } from './activityBands.ts';
import { type ActivityPoint, CREATED, DAY_MS } from './activityPoints.ts';
import { monotonePath } from './monotonePath.ts';

interface ActivitySparklineProps {
  readonly data: readonly ActivityPoint[];
  /** Pixels. */
  readonly height?: number;
  /** "#rrggbb". */
  readonly bgColor?: string | null;
  readonly bands?: readonly ActivityBand[];
  readonly showTooltip?: boolean;
}

const NONE: readonly never[] = [];
/** The drawing is as wide as its place; this is only what its own lengths refer to. */
const WIDTH = 1000;
const LINE = 2;

/** The hours worked on a task day by day, over the colours of the workflow's parts that it went through. */
export function ActivitySparkline({
  data,
  height = 64,
  bgColor = null,
  bands = NONE,
  showTooltip = true,
}: ActivitySparklineProps) {
  const [pointedAt, setPointedAt] = useState<number>();
  const start = data[0]?.[0] ?? 0;
  const length = data.length > 0 ? data.at(-1)![0] + DAY_MS - start : 1;
  const toX = (time: number) => ((time - start) / length) * WIDTH;
  const path = useMemo(() => {
    const highest = Math.max(...data.map(([, hours]) => hours), 0) || 1;
    const toY = (hours: number) => height - LINE / 2 - (hours / highest) * (height - LINE);
    const points = data.map(([time, hours]) => [((time - start) / length) * WIDTH, toY(hours)] as const);
    return monotonePath([...points, [WIDTH, toY(0)]]);
  }, [data, height, start, length]);
  if (data.length === 0) return null;

  const point = ({ clientX, currentTarget }: PointerEvent) => {
    const { left, width } = currentTarget.getBoundingClientRect();
    const time = start + ((clientX - left) / width) * length;
    setPointedAt(data.findLastIndex(([day]) => day <= time));
  };
  const pointed = data[pointedAt ?? -1];
  return (
    <div
      className="relative rounded-chip forced-color-adjust-none"
      style={{ height, backgroundColor: bgColor ? `${bgColor}40` : undefined }}
      onPointerMove={showTooltip ? point : undefined}
      onPointerLeave={() => setPointedAt(undefined)}
    >
      <svg
        role="img"
        aria-label="Hours per day"
        viewBox={`0 0 ${WIDTH} ${height}`}
        preserveAspectRatio="none"
        className="block size-full rounded-chip"
        style={{ backgroundColor: bgColor && bands.length === 0 ? `${bgColor}73` : undefined }}
      >
        {bands.map(({ start: from, end, color }) => (
          <rect key={from} x={toX(from)} width={toX(end) - toX(from)} height={height} fill={color} fillOpacity="0.28" />
        ))}
        <path d={path} fill="none" stroke="#166534" strokeWidth={LINE} vectorEffect="non-scaling-stroke" />
      </svg>
      {pointed && (
        <p
          className="pointer-events-none absolute bottom-full z-10 mb-1 -translate-x-1/2 rounded-chip px-2 py-1 text-[10px] leading-[14px] whitespace-nowrap text-white"
          style={{ left: `${toX(pointed[0]) / 10}%`, backgroundColor: '#333' }}
        >
          <strong className="block font-semibold">
            {new Date(pointed[0]).toLocaleDateString(undefined, { month: 'short', day: 'numeric', year: 'numeric' })}
          </strong>
          {pointed[1] === CREATED ? 'Created' : `Hours: ${pointed[1]}`}
        </p>
      )}
    </div>
  );
}
