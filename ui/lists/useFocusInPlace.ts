import { type FocusEvent, type RefObject, useLayoutEffect, useRef } from 'react';
import { holds, isClosed, rememberOpener } from '../overlay/openers.ts';

export const CONTROLS = 'a, button, input, select, textarea';

interface UsedCell {
  readonly row: HTMLTableRowElement;
  readonly index: number;
  readonly column: number;
  readonly hasFocus: boolean;
}

/**
 * When the row with the focus goes, the one in its place gets it, in the same column: who works through a table by keyboard
 * goes on there. So it does when a dialog of that row closes. What it gives belongs to the table.
 */
export function useFocusInPlace(table: RefObject<HTMLTableElement | null>, lines: unknown) {
  const used = useRef<UsedCell>(undefined);
  useLayoutEffect(() => {
    if (!used.current || used.current.row.isConnected) return;
    const { row, index, column, hasFocus } = used.current;
    used.current = undefined;
    const next = controlAt(table.current!, index, column);
    rememberOpener(row, next); // for a dialog that is still open
    const now = document.activeElement!;
    const isLeft = now === document.body ? hasFocus : isClosed(now) && holds(row, now);
    if (isLeft) next?.focus({ preventScroll: true });
  }, [table, lines]);

  return {
    onFocus: ({ target }: FocusEvent<HTMLElement>) => {
      const cell = target.closest('td');
      const row = cell?.closest<HTMLTableRowElement>('[data-index]');
      if (!cell || !row) return;
      used.current = { row, index: Number(row.dataset['index']), column: cell.cellIndex, hasFocus: true };
    },
    // Not when a row is taken out of the page: React hears no events meanwhile.
    onBlur: () => void (used.current &&= { ...used.current, hasFocus: false }),
  };
}

/** In the row of that index, or in the next one that has controls. */
function controlAt(table: HTMLTableElement, index: number, column: number): HTMLElement | null {
  const rows = [...table.querySelectorAll<HTMLTableRowElement>('tbody > [data-index]')].filter((row) =>
    row.querySelector(CONTROLS),
  );
  const row = rows.find(({ dataset }) => Number(dataset['index']) >= index) ?? rows.at(-1);
  return row?.cells[column]?.querySelector<HTMLElement>(CONTROLS) ?? row?.querySelector<HTMLElement>(CONTROLS) ?? null;
}
