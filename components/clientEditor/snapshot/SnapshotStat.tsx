import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface SnapshotStatProps {
  readonly Icon: LucideIcon;
  readonly label: string;
  readonly value: ReactNode;
  /** A second line. */
  readonly note?: string | undefined;
  readonly tone?: keyof typeof TONES | false;
  /** Says what is counted. */
  readonly hint: string;
}

const TONES = { danger: 'text-danger-ink', warn: 'text-warning-ink' } as const;

/** One figure of a client. */
export function SnapshotStat({ Icon, label, value, note, tone = false, hint }: SnapshotStatProps) {
  return (
    <div className="border-line py-1 pr-4">
      <dt className="text-12 text-ink-3">
        <HoverTooltip text={hint} className="inline-flex items-center gap-1.5">
          <Icon className="tlm-i tlm-i-14" />
          {label}
        </HoverTooltip>
      </dt>
      <dd className="mt-1">
        <b className={`tlm-num block text-28 leading-9 font-semibold ${tone ? TONES[tone] : ''}`}>{value}</b>
        {note && <small className="text-12 text-ink-3">{note}</small>}
      </dd>
    </div>
  );
}
