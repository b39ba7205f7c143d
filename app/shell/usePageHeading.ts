import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { useLocation, useNavigationType } from 'react-router';
import { nameWindow } from '#core/navigation/nameWindow.ts';
import { isEditable } from '#ui/keyboard/isEditable.ts';

/**
 * Names the browser's tab after the page's `h1`, or the shorter name in its `data-title`. Whoever comes from another page
 * gets the focus there as well: screen readers read it out, and the next Tab is in the page. Gives the `ref` of the
 * element around the page.
 */
export function usePageHeading(): RefObject<HTMLDivElement | null> {
  const page = useRef<HTMLDivElement>(null);
  const { pathname } = useLocation();
  const navigation = useNavigationType();
  /** The path whose heading was there last; none while the first page is loading. */
  const former = useRef<string>(undefined);
  /** The path that the address had when the person last pressed something. */
  const pressedAt = useRef<string>(undefined);

  const follow = useEffectEvent(() => {
    const heading = page.current?.querySelector('h1');
    nameWindow({ page: heading?.dataset.title ?? heading?.textContent ?? '' });
    if (!heading || former.current === pathname) return;
    const isFirst = former.current === undefined;
    // Pressed something before the page stood: at its address already, or at one that redirected here.
    const wasRedirected = navigation === 'REPLACE' && pressedAt.current !== former.current;
    const hasMovedOn = pressedAt.current !== undefined && (pressedAt.current === pathname || wasRedirected);
    former.current = pathname;
    pressedAt.current = undefined;
    if (isFirst || hasMovedOn || isBusy(document.activeElement)) return;
    heading.tabIndex = -1;
    heading.focus({ preventScroll: navigation === 'POP' }); // on the way back the browser knows where they were
  });

  useLayoutEffect(() => follow(), [pathname]);

  useEffect(() => {
    // A page may have to load before it has a heading, and a heading may change.
    const observer = new MutationObserver(() => follow());
    observer.observe(page.current!, { childList: true, characterData: true, subtree: true });
    const note = () => void (pressedAt.current = location.pathname);
    window.addEventListener('keydown', note, true);
    window.addEventListener('pointerdown', note, true);
    return () => {
      observer.disconnect();
      window.removeEventListener('keydown', note, true);
      window.removeEventListener('pointerdown', note, true);
    };
  }, []);

  return page;
}

/** Whether somebody types in what has the focus, or works in a dialog over the page. */
function isBusy(focused: Element | null): boolean {
  return isEditable(focused) || Boolean(focused?.closest('[aria-modal="true"]'));
}
