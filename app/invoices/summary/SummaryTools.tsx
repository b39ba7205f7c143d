/*
 * Draws the tools above the summary: the years, the select for the order and the profit switch.
 * Nothing is kept here: the values come in as props, and each control calls back with the new
 * value, which shows once the parent passes it down again.
 */
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { ToggleSwitch } from '#ui/forms/ToggleSwitch.tsx';
import { YearSegments } from '../YearSegments.tsx';
import { CHOICES, type SortChoice } from './sortClients.ts';
import type { ChosenYear } from './yearFigures.ts';

interface SummaryToolsProps {
  /** Those that have invoices. */
  readonly years: readonly number[];
  readonly year: ChosenYear;
  readonly onYear: (year: ChosenYear) => void;
  /**
   * Empty when nothing is chosen, and also after a click on a head has set the order.
   */
  readonly choice: SortChoice | '';
  readonly onChoice: (choice: SortChoice | '') => void;
  readonly hasProfit: boolean;
  readonly onProfit: (hasProfit: boolean) => void;
}

/** Which year the summary shows, in which order, and whether with profits. */
export function SummaryTools({ years, year, onYear, choice, onChoice, hasProfit, onProfit }: SummaryToolsProps) {
  // "all" comes first and is there even before any year is known. The words "Sort By:" lie over
  // the select, so they let clicks through and the select has extra padding on the left. The cast
  // in `onChange` holds because the options are the empty one and the keys of `CHOICES`, which
  // appear in the order they are written there.
  return (
    <div className="flex flex-wrap items-center gap-x-4 gap-y-2">
      <div className="min-w-0 max-md:w-full">
        <YearSegments<ChosenYear> years={['all', ...years]} chosen={year} onChoose={onYear} />
      </div>
      <div className="flex items-center gap-4 md:ml-auto">
        <label className="relative">
          <span className="pointer-events-none absolute top-1/2 left-3 -translate-y-1/2 text-12 text-ink-3">
            Sort By:
          </span>
          <SelectInput
            size="sm"
            className="w-55 pl-17!"
            value={choice}
            onChange={({ target }) => onChoice(target.value as SortChoice | '')}
          >
            <option value="" aria-label="None" />
            {Object.entries(CHOICES).map(([key, name]) => (
              <option key={key} value={key}>
                {name}
              </option>
            ))}
          </SelectInput>
        </label>
        <ToggleSwitch
          text="Profit"
          className="[&>span]:text-13 [&>span]:font-normal"
          isChecked={hasProfit}
          onToggle={() => onProfit(!hasProfit)}
        />
      </div>
    </div>
  );
}
