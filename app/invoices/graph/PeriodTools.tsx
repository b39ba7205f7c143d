/*
 * Lets a period be chosen by preset or by two dates, and keeps none itself: a choice goes to
 * onChange as a whole period and comes back through the props. A preset counts both dates anew
 * from today, while an entered date leaves the other one and sets the preset to 'period'.
 */
import { DateFilterInput } from '#ui/forms/DateFilterInput.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { type GraphPeriod, type Preset, presetPeriod, PRESETS } from './graphPeriod.ts';

interface PeriodToolsProps {
  readonly period: GraphPeriod;
  readonly onChange: (period: GraphPeriod) => void;
  readonly isLoading: boolean;
}

/** The last months, or all from one day to another. */
export function PeriodTools({ period, onChange, isLoading }: PeriodToolsProps) {
  // The argument is also the key that is replaced: a new start of 2026-05-01 leaves end as it was.
  const day = (end: 'start' | 'end', label: string) => (
    <DateFilterInput
      id={`graph_${end}`}
      label={label}
      isLabelHidden
      day={period[end]}
      onEnter={(entered) => onChange({ ...period, preset: 'period', [end]: entered })}
    />
  );
  return (
    <div className="flex flex-wrap items-center gap-x-4 gap-y-2">
      <fieldset className="tlm-segments" aria-label="Period">
        {(Object.keys(PRESETS) as Preset[]).map((preset) => {
          // False for every button once a date was entered; loading then shows on none of them.
          const isChosen = preset === period.preset;
          // While it loads, the name turns transparent but keeps its room, so the button doesn't
          // change its width under the spinner.
          return (
            <button
              key={preset}
              type="button"
              className="tlm-segment relative"
              aria-pressed={isChosen}
              aria-busy={isChosen && isLoading}
              onClick={() => onChange(presetPeriod(preset))}
            >
              <span className={isChosen && isLoading ? 'opacity-0' : ''}>{PRESETS[preset].name}</span>
              {isChosen && isLoading && (
                <span className="absolute inset-0 grid place-items-center">
                  <Spinner />
                </span>
              )}
            </button>
          );
        })}
      </fieldset>
      {day('start', 'Start Date')}
      {day('end', 'End Date')}
    </div>
  );
}
