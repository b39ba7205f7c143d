import { X } from 'lucide-react';
import {
  type ComponentProps,
  type KeyboardEvent,
  memo,
  type ReactNode,
  type Ref,
  useId,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { useSameList } from '#ui/hooks/useSameList.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { LongTableBody, type LongTableHandle, type RowPlace } from '#ui/lists/LongTableBody.tsx';
import { TooltipBubble } from '#ui/overlay/TooltipBubble.tsx';
import { cellText } from './cellText.ts';
import type { Cells, ReviewRow } from './reviewRows.ts';

export interface ReviewColumn<Data extends Cells = Cells> {
  readonly field: string;
  readonly heading: string;
  /** Pixels. */
  readonly width: number;
  readonly isRequired?: boolean;
  readonly input?: Pick<ComponentProps<'input'>, 'inputMode' | 'maxLength' | 'placeholder' | 'className'>;
  /** Draws something else than a text field. What can be used in it is named by `label`. */
  readonly cell?: (row: ReviewRow<Data>, label: string) => ReactNode;
}

/** What is wrong with a row, by field. */
export type CellErrors = Readonly<Record<string, string | undefined>>;

export interface ReviewTableHandle {
  /** Leads to a cell, wherever it is. */
  readonly focusCell: (rowAt: number, field: string) => Promise<void>;
}

interface ReviewTableProps<Data extends Cells> {
  readonly handle?: Ref<ReviewTableHandle>;
  readonly label: string;
  /** Keep the same columns and functions while nothing changes, or each letter typed draws every row. */
  readonly columns: readonly ReviewColumn<Data>[];
  readonly rows: readonly ReviewRow<Data>[];
  /** What a row is called; its place among them, unless told. */
  readonly numberOf?: (row: ReviewRow<Data>, at: number) => number;
  /** Pixels of most rows. */
  readonly rowHeight?: number;
  /** Only text fields have errors. */
  readonly check?: (row: Data) => CellErrors;
  /** A further column with what follows from a row. */
  readonly verdict?: {
    readonly heading: string;
    readonly width: number;
    readonly of: (row: Data, id: ReviewRow['id']) => ReactNode;
  };
  /** What was typed into a text field. */
  readonly onChange?: (id: ReviewRow['id'], field: string, text: string) => void;
  /** None where every row stays. */
  readonly onRemove?: (id: ReviewRow['id']) => void;
}

const ROW_HEIGHT = 33;
const NO_ERRORS: CellErrors = {};
const noErrors = () => NO_ERRORS;
const placeOf = (_: unknown, at: number) => at + 1;
/** The first column tells which row it is, and stays in view. */
const KEPT = 'sticky left-0 z-1 bg-raised border-r border-line md:left-12';
/** A red line around a row: on its cells, since some of them lie over the others. */
const WRONG =
  '[--x:0px] [--edge:var(--tlm-danger-ink)] *:shadow-[inset_var(--x)_1px_0_var(--edge),inset_var(--x)_-1px_0_var(--edge)] *:first:[--x:1px] *:last:[--x:-1px]';

/** The rows of an import, to be corrected like a spreadsheet: the arrows and Enter lead up and down. */
export function ReviewTable<Data extends Cells>({
  handle,
  label,
  columns,
  rows,
  numberOf = placeOf,
  rowHeight = ROW_HEIGHT,
  check = noErrors,
  verdict,
  onChange = () => {},
  onRemove,
}: ReviewTableProps<Data>) {
  const [box, setBox] = useState<HTMLDivElement | null>(null);
  const body = useRef<LongTableHandle>(null);
  const change = useSteadyCallback(onChange);
  const removedAt = useRef<number>(undefined);
  const remove = useSteadyCallback((id: ReviewRow['id'], at: number) => {
    removedAt.current = at;
    onRemove!(id);
  });

  // The same while cells change, or the place of every row would be worked out anew with each letter.
  const ids = useSameList(rows.map(({ id }) => id));
  const lines = useMemo(() => ids.map((id) => ({ id })), [ids]);

  // The focus of a removed row goes to the one in its place.
  useLayoutEffect(() => {
    if (removedAt.current === undefined) return;
    const next = box?.querySelector<HTMLElement>(
      `tr[data-index="${Math.min(removedAt.current, ids.length - 1)}"] button`,
    );
    removedAt.current = undefined;
    (next ?? box?.closest<HTMLElement>('[role="dialog"]'))?.focus();
  }, [ids, box]);

  const focusCell = async (rowAt: number, field: string) => {
    const findCell = () => box?.querySelector<HTMLElement>(`tr[data-index="${rowAt}"] [name="${field}"]`);
    if (!findCell()) await body.current?.scrollTo(rowAt);
    findCell()?.focus();
  };
  useImperativeHandle(handle, () => ({ focusCell }));

  function moveByKey(event: KeyboardEvent<HTMLElement>) {
    const step = { Enter: event.shiftKey ? -1 : 1, ArrowDown: 1, ArrowUp: -1 }[event.key];
    if (!step || !(event.target instanceof HTMLInputElement) || event.nativeEvent.isComposing) return;
    event.preventDefault(); // Enter would start the import, the arrows would count a rate up and down
    const at = Number(event.target.closest('tr')!.dataset['index']) + step;
    if (at >= 0 && at < rows.length) void focusCell(at, event.target.name);
  }

  const width = columns.reduce((sum, column) => sum + column.width, 48 + (onRemove ? 40 : 0) + (verdict?.width ?? 0));
  return (
    <div
      ref={setBox}
      role="presentation"
      className="tlm-scrollbar flex-initial! scroll-pt-9 scroll-pl-(--kept) overflow-auto [--kept:168px] md:[--kept:216px] rounded-control border border-line max-md:-mx-4 max-md:rounded-none max-md:border-x-0"
      style={{ minHeight: boxHeight(rows.length, rowHeight) }}
      onKeyDown={moveByKey}
    >
      <table
        aria-label={label}
        aria-rowcount={rows.length + 1}
        className="min-w-full table-fixed border-separate border-spacing-0 text-12"
        style={{ width }}
      >
        <thead className="sticky top-0 z-2 bg-raised text-ink-3">
          <tr className="[&>*]:h-9 [&>*]:border-b [&>*]:border-line [&>*]:px-2 [&>*]:font-medium">
            <th className="sticky left-0 w-12 bg-raised text-right max-md:hidden">#</th>
            {columns.map(({ field, heading, width, isRequired }, at) => (
              <th key={field} className={`truncate ${at === 0 ? `${KEPT} z-1` : ''}`} style={{ width }}>
                {heading}
                {isRequired && <span className="text-danger-ink"> *</span>}
              </th>
            ))}
            {verdict && <th style={{ width: verdict.width }}>{verdict.heading}</th>}
            {onRemove && <td aria-hidden="true" className="w-10" />}
          </tr>
        </thead>
        <LongTableBody handle={body} box={box} rowHeight={rowHeight} lines={lines}>
          {(_, place) => (
            <Row
              {...place}
              row={rows[place['data-index']]!}
              number={numberOf(rows[place['data-index']]!, place['data-index'])}
              columns={columns}
              check={check}
              verdictOf={verdict?.of}
              onChange={change}
              onRemove={onRemove && remove}
            />
          )}
        </LongTableBody>
      </table>
    </div>
  );
}

/** Pixels that it takes at least, in a low window too: a few rows below the heads. */
export const boxHeight = (count: number, rowHeight = ROW_HEIGHT) => 38 + Math.min(count, 4) * rowHeight;

interface RowProps<Data extends Cells>
  extends RowPlace, Required<Pick<ReviewTableProps<Data>, 'columns' | 'check' | 'onChange'>> {
  readonly onRemove: ((id: ReviewRow['id'], at: number) => void) | undefined;
  readonly row: ReviewRow<Data>;
  readonly number: number;
  readonly verdictOf: ((row: Data, id: ReviewRow['id']) => ReactNode) | undefined;
}

function DrawnRow<Data extends Cells>({
  row,
  number,
  columns,
  check,
  verdictOf,
  onChange,
  onRemove,
  ...place
}: RowProps<Data>) {
  const { id, data } = row;
  const errors = check(data);
  const isWrong = columns.some(({ field }) => errors[field]);
  return (
    <tr
      {...place}
      className={`pointer-coarse:[&>*]:h-10 [&>*]:h-8 [&>*]:border-b [&>*]:border-line ${isWrong ? WRONG : ''}`}
    >
      <td className="tlm-num sticky left-0 z-1 bg-raised px-2 text-right text-ink-3 max-md:hidden">{number}</td>
      {columns.map(({ field, heading, input, cell }, at) => (
        <td key={field} className={`${cell ? 'px-2' : 'px-0.5'} ${at === 0 ? KEPT : ''}`}>
          {cell ? (
            cell(row, `${heading}, row ${number}`)
          ) : (
            <Cell
              {...input}
              name={field}
              label={`${heading}, row ${number}`}
              value={cellText(data[field])}
              error={errors[field]}
              onText={(text) => onChange(id, field, text)}
            />
          )}
        </td>
      ))}
      {verdictOf && <td className="truncate px-2">{verdictOf(data, id)}</td>}
      {onRemove && (
        <td className="text-center">
          <IconButton
            Icon={X}
            label="Remove row"
            subject={String(number)}
            onClick={() => onRemove(id, place['data-index'])}
          />
        </td>
      )}
    </tr>
  );
}

// The type that `memo` gives no longer says that all props speak of the same cells.
const Row = memo(DrawnRow) as typeof DrawnRow;

interface CellProps extends NonNullable<ReviewColumn['input']> {
  readonly name: string;
  readonly label: string;
  readonly value: string;
  readonly error: string | undefined;
  readonly onText: (text: string) => void;
}

/** What is wrong with it shows while the pointer or the focus is there. */
function Cell({ label, value, error, onText, className = '', ...input }: CellProps) {
  const field = useRef<HTMLInputElement>(null);
  const errorId = useId();
  const [isPointedAt, setIsPointedAt] = useState(false);
  const [isFocused, setIsFocused] = useState(false);
  return (
    <>
      <input
        {...input}
        ref={field}
        aria-label={label}
        aria-invalid={error !== undefined}
        aria-describedby={error && errorId}
        className={`tlm-quiet-input pointer-coarse:h-9 ${error ? 'text-danger-ink' : 'text-ink'} ${className}`}
        value={value}
        onChange={({ target }) => onText(target.value)}
        onMouseEnter={() => setIsPointedAt(true)}
        onMouseLeave={() => setIsPointedAt(false)}
        onFocus={() => setIsFocused(true)}
        onBlur={() => setIsFocused(false)}
      />
      {error && (
        <span id={errorId} hidden>
          {error}
        </span>
      )}
      {error && (isPointedAt || isFocused) && <TooltipBubble anchor={field} text={error} />}
    </>
  );
}
