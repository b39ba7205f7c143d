import { sequenceDayBadge } from '#core/crm/sequenceDayBadge.ts';
import { tintOf } from '#core/lib/colors.ts';
import { useSelect } from '#core/store/useAppContext.ts';

interface DayChipProps {
  /** Of a sequence; none where it can't be told. */
  readonly day: number | null | undefined;
  readonly lastDay: number | null | undefined;
}

/** On which day of a sequence something is. Each has its colour; after the last one they are grey. */
export function DayChip({ day, lastDay }: DayChipProps) {
  const isDark = useSelect('dark', Boolean);
  const { label = 'Day ?', color } = sequenceDayBadge(day, lastDay);
  return (
    <span className="tlm-badge flex-none" style={color ? tintOf(color, isDark) : undefined}>
      {label}
    </span>
  );
}
