import { type LucideIcon, ReceiptText, Timer, TrendingDown } from 'lucide-react';
import { useId } from 'react';
import { useTracksTime } from '#core/timers/useTracksTime.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

export interface PoolRow {
  readonly key: string;
  readonly title: string;
  /** Colour of its dot. */
  readonly dot: string;
  readonly help?: string;
  readonly count: number;
}

interface BucketColumnProps {
  readonly rows: readonly PoolRow[];
  readonly attention: readonly PoolRow[];
  readonly selected: string;
  readonly onSelect: (key: string) => void;
  readonly isOwner: boolean;
  /** Every client has paid what was due. */
  readonly hasNoInvoices: boolean;
}

/** What kinds of unplanned work there are, to look at one of them. */
export function BucketColumn({ rows, attention, selected, onSelect, isOwner, hasNoInvoices }: BucketColumnProps) {
  const id = useId();
  const draw = (row: PoolRow) => (
    <HoverTooltip key={row.key} text={row.help} className="flex flex-none">
      <button
        type="button"
        className={`plan-bucket ${row.count === 0 ? 'is-empty' : ''}`}
        aria-pressed={row.key === selected}
        aria-describedby={`${id}-${row.key}`}
        onClick={() => onSelect(row.key)}
      >
        <i className="tlm-dot" style={{ color: row.dot }} />
        <span className="min-w-0 flex-1">{row.title}</span>
        <span className="tlm-num">{row.count}</span>
      </button>
      <span hidden id={`${id}-${row.key}`}>
        {row.help}
      </span>
    </HoverTooltip>
  );
  const tracksTime = useTracksTime();
  const hasTimers = !tracksTime || attention.some(({ key }) => key === 'attn_timers');
  const coming: readonly (readonly [LucideIcon, string])[] = [
    ...(hasTimers ? [] : [[Timer, 'Timers'] as const]),
    ...(isOwner && hasNoInvoices ? [[ReceiptText, 'Past-due invoices'] as const] : []),
    ...(isOwner ? [[TrendingDown, 'Clients at risk'] as const] : []),
  ];
  return (
    <div className="plan-buckets">
      {rows.map(draw)}
      {attention.length > 0 && <h3>Attention</h3>}
      {attention.map(draw)}
      {coming.length > 0 && <h3>Coming soon</h3>}
      {coming.map(([Icon, label]) => (
        <span key={label} className="plan-bucket">
          <Icon className="tlm-i tlm-i-12" />
          <span className="min-w-0 flex-1">{label}</span>
          <small>soon</small>
        </span>
      ))}
    </div>
  );
}
