/*
 * Shows a table with one row per column of a file, each with a select of the fields it may fill.
 * It keeps no choice itself: a pick goes up through `onChange`, and the new `mapping` comes back
 * as a prop. `ColumnMapper` looks up by field what concerns a row, and hands it down as plain
 * values to the memoised `ColumnRow`, so that a change in one row needn't redraw a long table.
 */
import { ArrowRight, EqualApproximately } from 'lucide-react';
import { memo, useId, useMemo } from 'react';
import type { SourceColumn } from '#core/records/import.ts';
import { HelpIcon } from '#ui/forms/HelpIcon.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { type ColumnMapping, SKIP_COLUMN } from './columnMapping.ts';

type TextByField = Readonly<Record<string, string | undefined>>;

export interface ColumnMapperProps {
  /** What the table is about, where there are several. */
  readonly label?: string;
  /**
   * Their `key` must be unique: it names the row and is the key into `mapping`, `autoMapping` and
   * `lockedKeys`.
   */
  readonly sourceColumns: readonly SourceColumn[];
  /** Ids of the fields, in the order in which they are offered. */
  readonly targetFields: readonly string[];
  /** What people read in place of an id. */
  readonly targetLabels?: TextByField;
  /**
   * Looked up by the field chosen at the moment, so the help of a row changes with its choice.
   */
  readonly targetHelp?: TextByField;
  /**
   * Counts together with `requiredFields`. Both only add "(required)" to the option; whether the
   * field was filled is for the caller to check.
   */
  readonly requiredField?: string;
  readonly requiredFields?: readonly string[];
  /**
   * A column without an entry is shown as not imported.
   */
  readonly mapping: ColumnMapping;
  /** What was guessed for each column. */
  readonly autoMapping?: ColumnMapping;
  /** Gets `SKIP_COLUMN` for a column that is not to be imported. */
  readonly onChange: (key: string, field: string) => void;
  /** Fields that several columns were given. */
  readonly duplicateTargets?: ReadonlySet<string>;
  /** Columns that can only keep the field that was guessed, or be left out. */
  readonly lockedKeys?: ReadonlySet<string>;
  /**
   * Shown on rows whose key is in `lockedKeys`, and only there.
   */
  readonly lockedHint?: string;
  /** What is wrong with the cells of the column that fills a field, in a few words. */
  readonly targetFaults?: TextByField | undefined;
  /**
   * The longer explanation on hover, one text for all the faults.
   */
  readonly faultHint?: string | undefined;
}

/**
 * One object for all renders. A `{}` written as the default of `targetLabels` would be new each
 * time, and with it `options`, which would redraw all rows.
 */
const NONE = {};
const NO_KEYS: ReadonlySet<string> = new Set();

/**
 * On phones the table falls apart into blocks: cells lose height and padding, and the row brings
 * its own.
 */
const CELL = 'h-12 px-4 py-1 max-md:block max-md:h-auto max-md:p-0';

/** Pairs the columns of a file with the fields that they fill. Whoever shows it holds the pairs, and judges them. */
export function ColumnMapper({
  label = 'Columns',
  sourceColumns,
  targetFields,
  targetLabels = NONE,
  targetHelp = NONE,
  requiredField,
  requiredFields,
  mapping,
  autoMapping = NONE,
  onChange,
  duplicateTargets = NO_KEYS,
  lockedKeys = NO_KEYS,
  lockedHint = "This importer can't pull this column's values for the current file.",
  targetFaults = NONE,
  faultHint,
}: ColumnMapperProps) {
  // Each row gets this same array. It stays the same only while the caller passes the same
  // `targetFields`, `targetLabels` and `requiredFields`, not copies made at each render.
  const options = useMemo(
    () =>
      targetFields.map((field) => {
        // A field without a label is offered by its id: `city`, if required, reads "city
        // (required)".
        const isRequired = field === requiredField || requiredFields?.includes(field);
        return { field, text: (targetLabels[field] ?? field) + (isRequired ? ' (required)' : '') };
      }),
    [targetFields, targetLabels, requiredField, requiredFields],
  );
  // Goes to every row. A function that changed with each render would defeat the `memo` of
  // `ColumnRow`.
  const choose = useSteadyCallback(onChange);
  return (
    <div className="tlm-scrollbar max-h-110 overflow-auto rounded-control border border-line max-md:-mx-4 max-md:max-h-none max-md:rounded-none max-md:border-x-0 max-md:border-b-0">
      <table aria-label={label} className="w-full table-fixed text-13 max-md:block">
        <thead className="max-md:hidden">
          <tr className="sticky top-0 z-1 bg-raised text-12 text-ink-3 shadow-[inset_0_-1px_0_var(--tlm-line)]">
            <th className="h-9 w-67 px-4 font-medium">Your column</th>
            <td aria-hidden="true" className="w-6" />
            <th className="px-4 font-medium">Tallowmere field</th>
          </tr>
        </thead>
        <tbody className="max-md:block">
          {sourceColumns.map((column) => {
            // Also the key for help, duplicates and faults below. `duplicateTargets` must
            // therefore not contain `SKIP_COLUMN`, or each skipped column would read "used twice";
            // `findDuplicateTargets` leaves it out.
            const field = mapping[column.key] ?? SKIP_COLUMN;
            const guess = autoMapping[column.key] ?? SKIP_COLUMN;
            // A row gets its own strings and flags, never the whole mapping. If two columns share
            // `city` and one is changed to `zip`, both are redrawn, as the other loses its
            // duplicate mark, while unaffected rows keep equal props.
            return (
              <ColumnRow
                key={column.key}
                column={column}
                field={field}
                guess={guess}
                options={options}
                help={targetHelp[field]}
                isDuplicate={duplicateTargets.has(field)}
                lockedHint={lockedKeys.has(column.key) ? lockedHint : undefined}
                fault={targetFaults[field]}
                faultHint={targetFaults[field] && faultHint}
                onChoose={choose}
              />
            );
          })}
        </tbody>
      </table>
    </div>
  );
}

interface ColumnRowProps {
  readonly column: SourceColumn;
  readonly field: string;
  /**
   * Compared with `field` for the "auto" mark, which thus returns when somebody picks the guess
   * again by hand.
   */
  readonly guess: string;
  readonly options: readonly { readonly field: string; readonly text: string }[];
  readonly help: string | undefined;
  /**
   * Turns the select invalid and red; the choice itself stays as it is.
   */
  readonly isDuplicate: boolean;
  /** Why nothing else can be chosen. */
  readonly lockedHint: string | undefined;
  readonly fault: string | undefined;
  /**
   * Undefined without a fault, so that a new hint redraws only the rows that show it.
   */
  readonly faultHint: string | undefined;
  readonly onChoose: ColumnMapperProps['onChange'];
}

/**
 * Compares props by identity, so whatever is passed in must stay the same object between renders.
 */
const ColumnRow = memo(function ColumnRow({
  column: { key, label, sample },
  field,
  guess,
  options,
  help,
  isDuplicate,
  lockedHint,
  fault,
  faultHint,
  onChoose,
}: ColumnRowProps) {
  // Ties the marks beside the select to it as its description, so that "locked", "auto" or "used
  // twice" is read out with it.
  const marksId = useId();
  // A locked row offers its guess and "don't import". If nothing was guessed, only the latter is
  // left. `field` has to be one of these two, since any other value would have no option to show.
  const offered = lockedHint === undefined ? options : options.filter((option) => option.field === guess);
  return (
    <tr className="even:bg-canvas dark:even:bg-surface max-md:block max-md:border-b max-md:border-line max-md:bg-transparent! max-md:px-4 max-md:py-2.5">
      <td className={`${CELL} max-md:mb-1.5 max-md:flex max-md:items-baseline max-md:gap-2`}>
        {label ? (
          <code className="block truncate font-mono text-12 font-medium">{label}</code>
        ) : (
          <em className="block truncate text-ink-3">(blank header)</em>
        )}
        {sample && (
          <small className="block truncate text-11 text-ink-3 max-md:min-w-0 max-md:flex-1 max-md:text-right">
            e.g. {sample}
          </small>
        )}
      </td>
      <td className="text-field max-md:hidden">
        <ArrowRight className="tlm-i tlm-i-14" />
      </td>
      <td className={CELL}>
        <div className="flex items-center gap-2.5 text-12">
          <SelectInput
            size="sm"
            aria-label={`Field for ${label || 'the blank header'}`}
            aria-invalid={isDuplicate}
            aria-describedby={marksId}
            className={`w-54 min-w-0 max-md:min-h-10 max-md:flex-1 ${isDuplicate ? 'text-danger-ink' : field === SKIP_COLUMN ? 'font-normal text-ink-3' : ''}`}
            value={field}
            onChange={({ target }) => onChoose(key, target.value)}
          >
            <option value={SKIP_COLUMN}>— don't import —</option>
            {offered.map((option) => (
              <option key={option.field} value={option.field}>
                {option.text}
              </option>
            ))}
          </SelectInput>
          <span id={marksId} className="contents">
            {lockedHint !== undefined && (
              <HoverTooltip text={lockedHint} className="text-11 text-ink-3">
                locked
              </HoverTooltip>
            )}
            {field !== SKIP_COLUMN && field === guess && (
              <HoverTooltip
                text="Auto-matched — double-check it's right"
                className="inline-flex items-center gap-1 font-medium text-success-ink"
              >
                <EqualApproximately className="tlm-i tlm-i-14" />
                auto
              </HoverTooltip>
            )}
            {help && <HelpIcon text={help} />}
            {isDuplicate && <span className="whitespace-nowrap text-danger-ink">used twice</span>}
            {fault && (
              <HoverTooltip text={faultHint} className="whitespace-nowrap text-danger-ink">
                {fault}
              </HoverTooltip>
            )}
          </span>
        </div>
      </td>
    </tr>
  );
});
