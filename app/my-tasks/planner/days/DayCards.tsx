/*
 * Splits the items of a day into open and finished ones and draws each group as its own list, with
 * a button between them that folds the finished group away. Both lists share one drawing function
 * and one set of options, so a card looks and measures the same in either. Which items are
 * finished depends on the status lists, and which are fading on the planner's shared state; the
 * rest comes in from the column.
 */
import { Check } from 'lucide-react';
import { useMemo, useState } from 'react';
import type { PlanItem } from '#core/planning/resolvePlanItem.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { isFading } from '../card/isFading.ts';
import { isFinished } from '../card/isFinished.ts';
import { usePlannerState } from '../state/PlannerState.ts';
import { PlanCard } from './PlanCard.tsx';

interface DayCardsProps {
  readonly date: string;
  readonly today: string;
  readonly items: readonly PlanItem[];
  readonly isWide: boolean;
  readonly hasFocus: boolean;
  /** Id of the card before which something would land. */
  readonly place: string | undefined;
  /** What they scroll in, null until it is known; none for the page. */
  readonly box: HTMLElement | null | undefined;
}

/** Pixels. */
const HEIGHT = { line: 42, block: 52 };
/** A few more than fit on a day. */
const WHOLE = 25;

/** What is to be done on a day in the person's order, then what is finished. */
export function DayCards({ items, place, box, ...card }: DayCardsProps) {
  const statusLists = useSelect('statusLists', (rows) => rows);
  const { fadingIds } = usePlannerState();
  // Kept here and nowhere else, so a list that is mounted anew begins with its finished cards in
  // view.
  const [showsFinished, setShowsFinished] = useState(true);
  const [open, finished] = useMemo(() => {
    // Only tasks can end up here, since isFinished is false for other kinds; commitments and leads
    // stay among the open ones.
    const done = items.filter((item) => isFinished(item, statusLists));
    // With nothing finished the incoming array itself is passed on, which spares a copy. Filtering
    // keeps the given order within both groups.
    return [done.length > 0 ? items.filter((item) => !done.includes(item)) : items, done];
  }, [items, statusLists]);

  // The landing mark is drawn inside the row of the card that it precedes. A place that matches no
  // card draws nothing here; the column itself draws the mark for the end of the day.
  const draw = (item: PlanItem) => (
    <>
      {place === item.id && <div className="plan-landing mb-1" />}
      <PlanCard {...card} item={item} isFinished={finished.includes(item)} isFading={isFading(item.id, fadingIds)} />
    </>
  );
  // A wide column has cards of one line, hence the lower row height. The box is passed on as it
  // is, because null (not known yet) and undefined (the page scrolls) mean different things.
  const list = { rowHeight: card.isWide ? HEIGHT.line : HEIGHT.block, isMeasured: true, gap: 4, wholeUpTo: WHOLE, box };
  return (
    <>
      {open.length > 0 && (
        <LongList label="Planned" items={open} {...list}>
          {draw}
        </LongList>
      )}
      {finished.length > 0 && (
        <button
          type="button"
          className="tlm-btn btn-ghost btn-sm flex-none self-start text-ink-3"
          title={showsFinished ? 'Hide finished' : 'Show finished'}
          aria-expanded={showsFinished}
          onClick={() => setShowsFinished(!showsFinished)}
        >
          <Check className="tlm-i tlm-i-14" />
          {finished.length} done{!showsFinished && ' · show'}
        </button>
      )}
      {finished.length > 0 && showsFinished && (
        <LongList label="Finished" items={finished} {...list}>
          {draw}
        </LongList>
      )}
    </>
  );
}
