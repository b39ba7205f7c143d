import {
  useEffect,
  useImperativeHandle,
  useMemo,
  useState,
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  type Ref,
} from 'react';
import type { Id } from '#core/lib/sameId.ts';
import { useDrawnRows } from './useDrawnRows.ts';

export interface OptionGroup<Option> {
  readonly key: Id;
  /** A heading; none for options that stand alone. */
  readonly title?: ReactNode;
  /** Of a dot before the heading. */
  readonly color?: string;
  readonly options: readonly Option[];
}

interface OptionListProps<Option extends { readonly id: Id }> {
  /** The search field names it in `aria-controls`, and the highlighted option, `optionId(id, position)`, as well. */
  readonly id: string;
  readonly label: string;
  readonly ref?: Ref<HTMLDivElement>;
  /** Keep the same ones while nothing changes: their rows are worked out once. */
  readonly groups: readonly OptionGroup<Option>[];
  /** Said in place of options when there are none. */
  readonly emptyText?: string;
  readonly isChosen: (option: Option) => boolean;
  readonly onPick: (option: Option, event: MouseEvent, position: number) => void;
  /** Counted over all groups. */
  readonly highlighted?: number;
  readonly onHighlight?: (position: number) => void;
  readonly isMultiple?: boolean;
  /** Pixels at most, fewer in a low window; a longer list scrolls. */
  readonly height: number;
  readonly className?: string;
  /** 0 for a list without a search field, which takes the focus and hears the keys itself. */
  readonly tabIndex?: 0 | -1;
  readonly onKeyDown?: (event: KeyboardEvent) => void;
  /** What stands in an option's row. */
  readonly children: (option: Option) => ReactNode;
}

const TITLE_HEIGHT = 28;
const ROW_HEIGHT = 32;
const TOUCH_ROW_HEIGHT = 44;
/** The search field, an entry beside the list, and the panel's gaps to the window's edges. */
const HEIGHT_AROUND = 112;

export const optionId = (listId: string, position: number) => `${listId}-${position}`;

/** A list to choose from, with headings. Draws only the rows in view, so that thousands cost what twenty do. */
export function OptionList<Option extends { readonly id: Id }>({
  id,
  label,
  ref,
  groups,
  emptyText,
  isChosen,
  onPick,
  highlighted = -1,
  onHighlight,
  isMultiple = false,
  height: fullHeight,
  children,
  className = '',
  tabIndex = -1,
  onKeyDown,
}: OptionListProps<Option>) {
  const [box, setBox] = useState<HTMLDivElement | null>(null);
  useImperativeHandle(ref, () => box!, [box]);
  const rows = useMemo(() => toRows(groups), [groups]);
  const count = groups.reduce((sum, { options }) => sum + options.length, 0);
  const highlightedRow =
    highlighted < 0 ? -1 : rows.findIndex((row) => 'option' in row && row.position === highlighted);
  const rowHeight = window.matchMedia('(pointer: coarse)').matches ? TOUCH_ROW_HEIGHT : ROW_HEIGHT;
  const height = Math.min(fullHeight, window.innerHeight - HEIGHT_AROUND);
  const {
    rows: drawn,
    spaceAfter,
    scrollTo,
  } = useDrawnRows({
    count: rows.length,
    idOf: positionOf,
    rowHeight: (at) => ('option' in rows[at]! ? rowHeight : TITLE_HEIGHT),
    box,
    boxHeight: height,
    staying: highlightedRow < 0 ? [] : [highlightedRow], // it is the one that Enter picks
    wholeUpTo: 0, // typing in the search field draws the list at each key
  });

  // After a search as well, which goes back to the first option in a list that may have been scrolled.
  useEffect(() => {
    if (count > 0) scrollTo(highlightedRow <= 1 ? 0 : highlightedRow); // with the first heading
  }, [scrollTo, highlightedRow, count]);

  return (
    <>
      <div
        ref={setBox}
        id={id}
        role="listbox"
        aria-label={label}
        aria-multiselectable={isMultiple}
        aria-activedescendant={tabIndex === 0 && highlightedRow >= 0 ? optionId(id, highlighted) : undefined}
        tabIndex={tabIndex}
        className={`tlm-options tlm-scrollbar overflow-y-auto overscroll-contain ${className}`}
        style={{ maxHeight: height }}
        onMouseDown={(event) => tabIndex < 0 && event.preventDefault()} // the focus stays in the search field
        onKeyDown={onKeyDown}
      >
        <div role="presentation" className="flow-root" style={{ paddingBottom: spaceAfter }}>
          {drawn.map(({ index, space }) => {
            const row = rows[index]!;
            const place = { marginTop: space, height: 'option' in row ? rowHeight : TITLE_HEIGHT };
            if (!('option' in row)) {
              return (
                <div
                  key={row.group}
                  role="presentation"
                  className="tlm-menu-title flex items-center gap-1.5 font-semibold"
                  style={place}
                >
                  {row.color && <i className="tlm-dot" style={{ color: row.color }} />}
                  <span className="truncate">{row.title}</span>
                </div>
              );
            }
            const { group, option, position } = row;
            const isCurrent = isChosen(option);
            return (
              // The focus and the keys belong to the search field or to the whole list.
              // oxlint-disable-next-line jsx-a11y/click-events-have-key-events, jsx-a11y/interactive-supports-focus
              <div
                key={`${group}:${option.id}`}
                id={optionId(id, position)}
                role="option"
                aria-selected={isCurrent}
                aria-setsize={count}
                aria-posinset={position + 1}
                className={`tlm-menu-item ${isCurrent ? 'is-current' : ''} ${position === highlighted ? 'is-focused' : ''}`}
                style={place}
                onMouseMove={() => position !== highlighted && onHighlight?.(position)}
                onClick={(event) => onPick(option, event, position)}
              >
                {children(option)}
              </div>
            );
          })}
        </div>
      </div>
      {/* Always there, since screen readers tell only what changes in it. */}
      <p role="status" className="text-center text-12 text-ink-3 not-empty:px-3 not-empty:py-4">
        {count === 0 && emptyText}
      </p>
    </>
  );
}

const positionOf = (row: number) => row;

type Row<Option> =
  | { readonly group: Id; readonly title: ReactNode; readonly color: string | undefined }
  | { readonly group: Id; readonly option: Option; readonly position: number };

function toRows<Option>(groups: readonly OptionGroup<Option>[]): Row<Option>[] {
  const rows: Row<Option>[] = [];
  let position = 0;
  for (const { key: group, title, color, options } of groups) {
    if (title !== undefined) rows.push({ group, title, color });
    for (const option of options) rows.push({ group, option, position: position++ });
  }
  return rows;
}
