import { type RefObject, useLayoutEffect, useRef } from 'react';
import { holds, isClosed, isInLayerWithin, rememberOpener } from '../overlay/openers.ts';

export const CONTROLS = 'a, button, input, select, textarea';
/** Those of a list that is drawn in part know their place; those that may move to another table have a name. */
const ROWS = '[data-index], [data-row], li';

interface UsedControl {
  readonly element: Element;
  readonly row: HTMLElement;
  readonly index: number;
  /** None in a list. */
  readonly column: number | undefined;
  /** How many controls stand behind it. Those of a row that come and go are its first ones. */
  readonly following: number;
  readonly hasFocus: boolean;
}

/**
 * When the row with the focus goes, the one in its place gets it, at the same control: who works through a table or a list
 * by keyboard goes on there. So it does when a dialog of that row closes, and when the control alone goes. A row that has
 * moved keeps the focus. What it gives belongs to the element around the rows.
 */
export function useFocusInPlace(area: RefObject<HTMLElement | null>, lines: unknown) {
  const used = useRef<UsedControl>(null);
  useLayoutEffect(() => {
    if (!used.current || used.current.element.isConnected) return;
    const { element, row, hasFocus } = used.current;
    const next = area.current ? controlAt(area.current, used.current) : null;
    used.current = next && readControl(next, area.current); // a dialog may give it the focus later
    rememberOpener(row.isConnected ? element : row, next); // for a dialog that is still open
    const now = document.activeElement!;
    // A button that goes may have passed the focus on to what is around the list.
    const isLeft = now.contains(area.current) ? hasFocus : isClosed(now) && holds(row, now);
    if (isLeft) next?.focus({ preventScroll: true });
  }, [area, lines]);

  // React hears no events while a dialog that it takes away gives the focus back.
  useLayoutEffect(() => {
    const note = ({ target }: Event) => {
      const control = readControl(target as Element, area.current);
      if (control) used.current = { ...control, hasFocus: true };
    };
    document.addEventListener('focusin', note);
    return () => document.removeEventListener('focusin', note);
  }, [area]);

  // Nor while it takes a row out of the page, whose control then counts as focused.
  return { onBlur: () => void (used.current &&= { ...used.current, hasFocus: false }) };
}

/** Nothing for one in a layer that a row has opened. */
function readControl(element: Element, area: HTMLElement | null): UsedControl | null {
  const row = element.closest<HTMLElement>(ROWS);
  if (!row || !area?.contains(row) || isInLayerWithin(row, element)) return null;
  const cell = element.closest('td');
  const controls = [...(cell ?? row).querySelectorAll(CONTROLS)];
  const following = controls.length - 1 - controls.indexOf(element);
  return { element, row, index: indexOf(row, area), column: cell?.cellIndex, following, hasFocus: false };
}

function indexOf(row: HTMLElement, area: HTMLElement): number {
  const all = row.dataset['row'] === undefined ? row.parentElement!.children : area.querySelectorAll('[data-row]');
  return Number(row.dataset['index'] ?? [...all].indexOf(row));
}

/** In the row of that index, or in the next one that has controls; without any, what the rows stand in has the focus. */
function controlAt(area: HTMLElement, { row: former, index, column, following }: UsedControl): HTMLElement | null {
  const rows = [...area.querySelectorAll<HTMLElement>(ROWS)].filter((row) => row.querySelector(CONTROLS));
  const name = former.dataset['row'];
  const moved = name === undefined ? undefined : rows.find((one) => one.dataset['row'] === name);
  const row = moved ?? rows.find((one) => indexOf(one, area) >= index) ?? rows.at(-1);
  const controls = (place: Element | null | undefined) => [...(place?.querySelectorAll<HTMLElement>(CONTROLS) ?? [])];
  const cell = row instanceof HTMLTableRowElement && column !== undefined ? row.cells[column] : row;
  const beside = controls(cell);
  return beside.at(-1 - following) ?? beside[0] ?? controls(row)[0] ?? area.closest<HTMLElement>('[tabindex]');
}
