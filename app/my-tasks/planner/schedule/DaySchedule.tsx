import './schedule.css';
import type { BlockEdit } from '#core/planning/replaceBlock.ts';
import type { TimeBlock } from '#core/records/planning.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { HourGrid, type HourGridProps } from './HourGrid.tsx';
import { useKeptSchedule } from './keptSchedule.ts';

interface DayScheduleProps extends Omit<HourGridProps, 'date' | 'blocks' | 'onChange'> {
  /** "YYYY-MM-DD"; today when left out. */
  readonly date?: string;
  /** The day's blocks as the server has them. Changes of them show at once. */
  readonly initialBlocks?: readonly TimeBlock[];
  /** Gets all blocks of the day after each change, and what has changed. Without it they stay on this machine. */
  readonly onPersist?: (date: string, blocks: readonly TimeBlock[], edit: BlockEdit) => void;
}

const NONE: readonly never[] = [];

/** A day by the hour: blocks of time for what the person means to do, beside the events of their calendar. */
export function DaySchedule({ date, initialBlocks = NONE, onPersist, ...hours }: DayScheduleProps) {
  const today = useToday();
  const day = date ?? today;
  if (!onPersist) return <KeptHours key={day} {...hours} date={day} />;
  return (
    <HourGrid
      key={day}
      {...hours}
      date={day}
      blocks={initialBlocks}
      onChange={(blocks, edit) => onPersist(day, blocks, edit)}
    />
  );
}

function KeptHours(hours: Omit<HourGridProps, 'blocks' | 'onChange'>) {
  const [blocks, change] = useKeptSchedule(hours.date);
  return <HourGrid {...hours} blocks={blocks} onChange={(_blocks, edit) => change(edit)} />;
}
