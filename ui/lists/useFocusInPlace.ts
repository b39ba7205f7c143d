import { type FocusEvent, type RefObject, useLayoutEffect, useRef } from 'react';

const CONTROLS = 'a, button, input, select, textarea';

/**
 * When the row with the focus is gone, the one in its place gets it, in the same column: who works through a list by
 * keyboard goes on there. What it gives belongs to the table.
 */
export function useFocusInPlace(table: RefObject<HTMLTableElement | null>, lines: unknown) {
  const focused = useRef<{ readonly row: number; readonly column: number }>(undefined);
  useLayoutEffect(() => {
    if (!focused.current || document.activeElement !== document.body) return;
    const { row, column } = focused.current;
    const rows = [...table.current!.querySelectorAll<HTMLTableRowElement>('tbody > tr[data-index]')];
    const usable = rows.filter((drawn) => drawn.querySelector(CONTROLS));
    const next = usable.find(({ dataset }) => Number(dataset['index']) >= row) ?? usable.at(-1);
    const control = next?.cells[column]?.querySelector<HTMLElement>(CONTROLS) ?? next?.querySelector(CONTROLS);
    (control as HTMLElement | undefined)?.focus();
  }, [table, lines]);

  return {
    onFocus: ({ target }: FocusEvent) => {
      const cell = target.closest<HTMLTableCellElement>('td');
      const row = cell?.parentElement?.dataset['index'];
      focused.current = cell && row !== undefined ? { row: Number(row), column: cell.cellIndex } : undefined;
    },
    // Not when a row is taken out of the page: React hears no events meanwhile.
    onBlur: () => void (focused.current = undefined),
  };
}
