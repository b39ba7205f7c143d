/** Of the chips of days 1 to 8, and again from day 9. */
const DAY_CHIP_COLOURS = ['#10b981', '#06b6d4', '#3b82f6', '#8b5cf6', '#d946ef', '#ec4899', '#f97316', '#84cc16'];

interface DayBadge {
  /** None where no day can be told. */
  readonly label: string | undefined;
  /** None after the sequence's last day. */
  readonly color: string | undefined;
}

/** How a chip names the day of a sequence: "Day 3", "+2 Days" after its last one. */
export function sequenceDayBadge(day: number | null | undefined, lastDay?: number | null): DayBadge {
  const overrun = lastDay && day ? day - lastDay : 0;
  const color = overrun > 0 ? undefined : DAY_CHIP_COLOURS[((day || 1) - 1) % DAY_CHIP_COLOURS.length];
  if (!day || day < 1) return { label: undefined, color };
  if (overrun > 0) return { label: `+${overrun} ${overrun === 1 ? 'Day' : 'Days'}`, color };
  return { label: `Day ${day}`, color };
}
