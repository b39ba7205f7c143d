import { useContext, useLayoutEffect, useRef, type RefObject } from 'react';
import { FadingMs } from './FadeOut.tsx';
import { giveFocusBack } from './giveFocusBack.ts';
import { useBusyFocus } from './useBusyFocus.ts';

const FOCUSABLE =
  'a[href], button, input, select, textarea, summary, iframe, [tabindex], [contenteditable]:not([contenteditable="false"])';

/** Takes the focus into a dialog, keeps Tab inside, and gives the focus back to where it was before. */
export function useDialogFocus(isBusy: boolean, initialFocus?: RefObject<Element | null>) {
  const panel = useRef<HTMLDivElement>(null);
  const inside = useRef<Element>(null);
  const isFading = useContext(FadingMs) !== undefined;

  useLayoutEffect(() => {
    if (isFading) return;
    const element = panel.current!;
    if (!element.contains(document.activeElement)) focus(inside.current ?? initialFocus?.current ?? element);
    return () => {
      if (element.contains(document.activeElement)) inside.current = document.activeElement;
      giveFocusBack(element);
    };
  }, [initialFocus, isFading]);

  useBusyFocus(panel, isBusy);

  /** Only the browser knows what can take the focus, so each candidate is tried. */
  const focusFirst = (order: 'forwards' | 'backwards') => {
    const candidates = [...panel.current!.querySelectorAll<HTMLElement>(FOCUSABLE)].filter((it) => it.tabIndex >= 0);
    if (order === 'backwards') candidates.reverse();
    for (const candidate of candidates) {
      candidate.focus();
      if (document.activeElement === candidate) return;
    }
    panel.current!.focus();
  };

  return { panel, focusFirst };
}

function focus(element: Element | null): void {
  if (element instanceof HTMLElement) element.focus({ preventScroll: true });
}
