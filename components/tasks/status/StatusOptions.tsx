/*
 * Lists the workflow in columns and lets one status be picked by pointer or keyboard. The columns
 * and the suggested next step are worked out at each render, and each option gets its look and
 * hint from them. The keyboard position is kept nowhere but in the browser's focus: an effect sets
 * it on opening, and follow reads it back from the drawn elements to find the next one. Options
 * therefore stay out of the tab order, and their role and grouping in the page are what the key
 * handling depends on.
 */
import { Check } from 'lucide-react';
import { useLayoutEffect, useRef, type CSSProperties, type KeyboardEvent } from 'react';
import { lightenColor, readableInk } from '#core/lib/colors.ts';
import type { Project } from '#core/records/project.ts';
import type { StatusRow } from '#core/records/task.ts';
import { focusTyped } from '#ui/overlay/focusTyped.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { suggestNextStatus, toStatusColumns } from './statusColumns.ts';

interface StatusOptionsProps {
  readonly current: StatusRow | undefined;
  readonly statuses: readonly StatusRow[];
  readonly project: Pick<Project, 'status_list'> | null | undefined;
  readonly isDark: boolean;
  readonly onPick: (status: string) => void;
}

/**
 * Asks for 160 pixels a column, so three want 480. Where less is available, the grid wraps columns
 * as soon as they would fall below 130.
 */
const COLUMN_WIDTH = 160;

/** The workflow to choose from: side by side, or below each other where there is no room. */
export function StatusOptions({ current, statuses, project, isDark, onPick }: StatusOptionsProps) {
  const list = useRef<HTMLDivElement>(null);
  // Runs once, before the menu is painted, so the arrows have a place to start from. Later changes
  // of the status don't move the focus.
  useLayoutEffect(() => {
    const find = (selector: string) => list.current!.querySelector<HTMLElement>(selector);
    // Without a current option the first one is taken, and an empty workflow leaves the focus
    // alone.
    (find('[aria-selected=true]') ?? find('[role=option]'))?.focus();
  }, []);

  const columns = toStatusColumns(statuses, project);
  // An option is marked by comparing its row with this very object, so a copy with the same values
  // would not be recognised.
  const next = suggestNextStatus(current, columns);
  // What is to be done comes from the current status, not from the suggested one: with "Verify
  // deployment" it reads "Suggested next · Verify deployment", without an action "Suggested next
  // step".
  const hint = `Suggested next ${current?.next_action ? `· ${current.next_action}` : 'step'}`;

  const onKeyDown = (event: KeyboardEvent<HTMLElement>) => {
    // Enter opens the menu and the focus moves to an option while the key may still be down. Its
    // repeats would press that option at once, so they are stopped; a fresh Enter still picks.
    const isHeldFromOpening = event.key === 'Enter' && event.repeat;
    // Arrows would otherwise scroll the list as well as move the focus.
    if (event.key.startsWith('Arrow') || isHeldFromOpening) event.preventDefault();
    follow(event.key, event.currentTarget)?.focus();
    focusTyped(event);
  };

  return (
    <div
      ref={list}
      role="listbox"
      aria-label="Status"
      tabIndex={-1}
      className="tlm-scrollbar grid max-h-[calc(100dvh-24px)] max-w-full grid-cols-[repeat(auto-fit,minmax(130px,1fr))] gap-x-1 gap-y-2 overflow-y-auto overscroll-contain p-1"
      style={{ width: columns.length * COLUMN_WIDTH }}
      onKeyDown={onKeyDown}
    >
      {columns.map(({ title, rows }) => (
        <div key={title} role="group" aria-label={title} className="flex min-w-0 flex-col gap-1">
          <p aria-hidden className="tlm-menu-title px-1 pt-1 pb-0.5">
            {title}
          </p>
          {rows.map((row) => (
            <StatusOption
              key={row.value}
              row={row}
              isCurrent={row.value === current?.value}
              hint={row === next ? hint : ''}
              isDark={isDark}
              onPick={onPick}
            />
          ))}
        </div>
      ))}
    </div>
  );
}

interface StatusOptionProps {
  readonly row: StatusRow;
  readonly isCurrent: boolean;
  /** Says of the suggested step what is to be done. */
  readonly hint: string;
  readonly isDark: boolean;
  readonly onPick: (status: string) => void;
}

function StatusOption({ row: { value, title, color }, isCurrent, hint, isDark, onPick }: StatusOptionProps) {
  // The ink is matched to this stronger ground, which the current option has from the start and
  // the others take on when pointed at, so the text doesn't change colour on hover.
  const strong = lightenColor(color, 0.85, isDark);
  const style = {
    '--tint': isCurrent ? strong : lightenColor(color, 0.95, isDark),
    '--tint-strong': strong,
    '--tint-ink': readableInk(color, strong),
  } as CSSProperties;
  // The current status wins over the suggestion: solid edge, then dashed, then a transparent one
  // that keeps the sizes equal.
  const edge = isCurrent ? 'border-current' : hint ? 'border-dashed border-current' : 'border-transparent';
  return (
    <HoverTooltip text={hint}>
      <button
        type="button"
        role="option"
        aria-selected={isCurrent}
        tabIndex={-1}
        className={`tlm-status h-[30px] w-full border-[1.5px] px-2 hover:bg-(--tint-strong) pointer-coarse:h-10 ${edge}`}
        style={style}
        onClick={() => onPick(value)}
      >
        <span title={hint ? undefined : title}>{title}</span>
        {isCurrent && <Check className="tlm-i tlm-i-14" />}
        {hint && (
          <small aria-hidden className="text-10">
            next
          </small>
        )}
        {hint && <small className="tlm-sr">{hint}</small>}
      </button>
    </HoverTooltip>
  );
}

/** Up and down run on from column to column; left and right lead to the same row of the neighbour. */
function follow(key: string, list: Element): HTMLElement | undefined {
  // Takes the groups in the order drawn, so the result matches what is on the screen.
  const columns = Array.from(list.children, (column) => [...column.querySelectorAll<HTMLElement>('[role=option]')]);
  const options = columns.flat();
  const focused = document.activeElement as HTMLElement;
  // Is -1 while the list itself has the focus. Down and right then lead to the first option, up
  // and left nowhere.
  const column = columns.findIndex((rows) => rows.includes(focused));
  const beside = (step: 1 | -1) => {
    const rows = columns[column + step];
    // A shorter neighbour gives its last row: from the second row to a column of one, the smaller
    // of 1 and 0 is 0. Past the outer columns there are no rows and the focus stays.
    return rows?.[Math.min(columns[column]?.indexOf(focused) ?? 0, rows.length - 1)];
  };
  switch (key) {
    case 'ArrowDown':
      // Past either end the index finds nothing, so the focus stops there and doesn't wrap round.
      return options[options.indexOf(focused) + 1];
    case 'ArrowUp':
      return options[options.indexOf(focused) - 1];
    case 'ArrowLeft':
      return beside(-1);
    case 'ArrowRight':
      return beside(1);
    default:
      return undefined;
  }
}
