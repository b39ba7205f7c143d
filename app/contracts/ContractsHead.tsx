/*
 * Draws the head of the contracts page: the title, a line on how many contracts the month has, the
 * month picker and a button for several milestones at once. It holds no state. The chosen month
 * comes in as a prop and every choice goes out through a callback, so its owner decides whether
 * the month really changes.
 */
import { Plus } from 'lucide-react';
import { monthName } from '#components/contracts/month/monthName.ts';
import { MonthPicker } from '#components/contracts/month/MonthPicker.tsx';
import { counted } from '#core/lib/counted.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface ContractsHeadProps {
  /** "YYYY-MM" */
  readonly month: string;
  /** The latest that can be chosen. */
  readonly current: string;
  /** Contracts of that month, once it is known. */
  readonly count: number | undefined;
  readonly onChooseMonth: (month: string) => void;
  readonly onAddMilestones: () => void;
}

/**
 * An undefined count shows a dash, while 0 is written out as a number, so a month that isn't known
 * yet can't be taken for an empty one.
 */
export function ContractsHead({ month, current, count, onChooseMonth, onAddMilestones }: ContractsHeadProps) {
  return (
    <header className="grid grid-cols-[minmax(0,1fr)_auto] items-start gap-x-4 gap-y-2.5 md:grid-cols-[minmax(0,1fr)_auto_auto]">
      <div>
        <h1 className="text-20 font-semibold">Contracts</h1>
        <p className="text-ink-3">
          {count === undefined ? '— contracts' : counted(count, 'contract')} • progress for {monthName(month)}
        </p>
      </div>
      <div className="max-md:col-span-full max-md:row-start-2">
        <MonthPicker month={month} current={current} onChoose={onChooseMonth} />
      </div>
      <HoverTooltip text="Add a multi-milestone contract — one umbrella name + N milestone rows in one go">
        <button type="button" className="tlm-btn btn-secondary" onClick={onAddMilestones}>
          <Plus className="tlm-i tlm-i-14" />
          Multi-milestone
        </button>
      </HoverTooltip>
    </header>
  );
}
