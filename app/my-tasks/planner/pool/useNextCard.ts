import { type FocusEvent, useLayoutEffect, useRef } from 'react';
import type { PlanItem } from '#core/planning/resolvePlanItem.ts';

/** Who goes through the cards by keyboard finds the next one in the place of a card that has left the list. */
export function useNextCard(items: readonly PlanItem[]) {
  const list = useRef<HTMLDivElement>(null);
  const used = useRef<{ readonly id: string; readonly index: number }>(undefined);

  useLayoutEffect(() => {
    const last = used.current;
    if (!last || document.activeElement !== document.body || items.some(({ id }) => id === last.id)) return;
    const index = Math.min(last.index, items.length - 1);
    const next =
      list.current!.querySelector<HTMLElement>(`[data-index="${index}"] button`) ??
      list.current!.parentElement!.querySelector<HTMLElement>('[aria-pressed="true"]');
    next?.focus({ preventScroll: true });
  }, [items]);

  const onFocus = ({ target }: FocusEvent) => {
    const row = target.closest<HTMLElement>('[data-index]');
    if (!row) return; // the menu of a card
    const index = Number(row.dataset['index']);
    used.current = target.matches(':focus-visible') ? { id: items[index]!.id, index } : undefined;
  };
  return { list, onFocus };
}
