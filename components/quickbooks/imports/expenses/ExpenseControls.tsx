/*
 * Shows the choices that decide which expenses are listed: a range of days, the QuickBooks entity,
 * and a way to look for a single transaction. It keeps no state of its own. Range and entity come
 * in as props, and each change is handed back to the parent, which has to pass the new value in
 * again for it to show.
 */
import { useId } from 'react';
import { BadgeButton } from '#ui/forms/BadgeButton.tsx';
import { DateFilterInput } from '#ui/forms/DateFilterInput.tsx';
import { HelpIcon } from '#ui/forms/HelpIcon.tsx';
import { DATE_RANGES, type DateRange } from './dateRanges.ts';
import type { ExpenseEntity } from './loadExpenses.ts';

/**
 * `onRange` gets a complete range each time, not just the end that changed, so the parent can
 * store it as it is.
 */
interface ExpenseControlsProps {
  readonly range: DateRange;
  readonly onRange: (range: DateRange) => void;
  readonly entity: ExpenseEntity;
  readonly onEntity: (entity: ExpenseEntity) => void;
  readonly onFind: () => void;
}

const ENTITIES: readonly ExpenseEntity[] = ['Purchase', 'BillPayment'];

/** Which expenses of QuickBooks are listed. */
export function ExpenseControls({ range, onRange, entity, onEntity, onFind }: ExpenseControlsProps) {
  const id = useId();
  // Makes the field for one end of the range and carries the other over. Entering a new `from`
  // keeps `until`, and clearing `from` leaves that end open as undefined. Nothing here checks that
  // `from` comes before `until`.
  const day = (end: keyof DateRange, label: string) => (
    <DateFilterInput
      id={`${id}${end}`}
      label={label}
      isLabelHidden
      day={range[end]}
      onEnter={(entered) => entered && onRange({ ...range, [end]: entered })} // half a day changes nothing
      onClear={() => onRange({ ...range, [end]: undefined })}
    />
  );
  // Each preset is a function that is called on the click and not while rendering, so a range that
  // depends on today is right even if the dialog has been open since yesterday. It replaces both
  // ends at once.
  return (
    <div className="flex flex-col gap-2.5 text-12 text-ink-2">
      <div className="flex flex-wrap items-center gap-2">
        <span className="max-md:w-full">Transaction date:</span>
        {day('from', 'From date')}
        <span aria-hidden="true" className="max-md:hidden">
          →
        </span>
        {day('until', 'Until date')}
        {Object.entries(DATE_RANGES).map(([name, rangeNow]) => (
          <BadgeButton key={name} onClick={() => onRange(rangeNow())}>
            {name}
          </BadgeButton>
        ))}
      </div>
      <div className="flex flex-wrap items-center gap-2">
        <span id={`${id}entity`}>QB entity:</span>
        <div role="group" aria-labelledby={`${id}entity`} className="flex gap-2">
          {ENTITIES.map((name) => (
            <BadgeButton key={name} isChosen={name === entity} onClick={() => onEntity(name)}>
              {name}
            </BadgeButton>
          ))}
        </div>
        <HelpIcon text="Purchase = direct CC/bank charges. BillPayment = payments against vendor bills. Both go into the same expenses list — switch and re-import to pull each type." />
        <button
          type="button"
          className="tlm-target ml-auto font-medium text-primary-ink underline underline-offset-2"
          title="Search QB for a specific transaction by date+amount+vendor — useful when something on your CC statement isn't showing up in /expenses"
          onClick={onFind}
        >
          Find missing transaction…
        </button>
      </div>
    </div>
  );
}
