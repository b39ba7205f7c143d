import { type PointerEvent, useMemo, useState } from 'react';
import { useSelect } from '#core/store/useAppContext.ts';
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
  const isDark = useSelect('dark', (dark) => dark);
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
  const lastDay = data.at(-1)![0];
  return (
    <div
      className="relative forced-color-adjust-none"
      style={{ height }}
      onPointerMove={showTooltip ? point : undefined}
      onPointerLeave={() => setPointedAt(undefined)}
    >
      <svg
        role="img"
        aria-label="Hours per day"
        viewBox={`0 0 ${WIDTH} ${height}`}
        preserveAspectRatio="none"
        className="block size-full rounded-chip"
      >
        {bgColor && (
          // Before the first band, too.
          <rect
            width={bands[0] ? toX(bands[0].start) : WIDTH}
            height={height}
            fill={bgColor}
            fillOpacity={bands[0] ? 0.25 : 0.45}
          />
        )}
        {bands.map(({ start: from, end, color }) => {
          const to = end < lastDay ? toX(end) : WIDTH; // what holds now holds for the whole day
          return (
            <rect key={from} x={toX(from)} width={to - toX(from)} height={height} fill={color} fillOpacity="0.28" />
          );
        })}
        <path
          d={path}
          fill="none"
          stroke={isDark ? 'var(--tlm-success-ink)' : '#166534'}
          strokeWidth={LINE}
          vectorEffect="non-scaling-stroke"
        />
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
