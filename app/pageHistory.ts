import { parsePath, type UNSAFE_createBrowserHistory as createBrowserHistory } from 'react-router';
import { isPageHeld, leavePage } from '#core/navigation/leavePage.ts';
import { splitQuery } from '#core/navigation/viewsInQuery.ts';

type History = ReturnType<typeof createBrowserHistory>;

/**
 * Makes the router's history wait with a step to another page until nothing typed is lost by it. What only replaces the
 * address leads on unasked: a redirect, a sign-out, the views that the address follows. (The router's own `useBlocker`
 * knows no dialogs outside the page's tree, and would bring 54 KB that nothing else needs.)
 *
 * A link that only opens something over the page adds no step: the way back changes the page, not what is open.
 */
export function holdSteps<Held extends Pick<History, 'location' | 'push' | 'replace' | 'go' | 'listen'>>(
  history: Held,
): Held {
  const { push, replace, listen } = history;
  /** The page that the person sees, also while the browser is a step ahead. */
  let shown = history.location;
  let mayGo = false;

  history.push = (to, state) => {
    const { pathname = shown.pathname, search = '' } = typeof to === 'string' ? parsePath(to) : to;
    if (isElsewhere({ pathname, search }, shown)) {
      leavePage(() => push(to, state), true, pathname === shown.pathname);
    } else if (search !== shown.search) replace(to, state);
    else push(to, state);
  };

  history.listen = (listener) =>
    listen((step) => {
      const show = () => {
        shown = step.location;
        listener(step);
      };
      const { delta } = step;
      if (mayGo || !delta || step.action !== 'POP' || !isElsewhere(step.location, shown)) {
        mayGo = false;
        return show();
      }
      const isWithinPage = step.location.pathname === shown.pathname;
      if (!isPageHeld(isWithinPage)) return leavePage(show, false, isWithinPage);
      history.go(-delta);
      const goAgain = () => {
        mayGo = true;
        history.go(delta);
      };
      leavePage(goAgain, false, isWithinPage);
    });
  return history;
}

type Place = Pick<History['location'], 'pathname' | 'search'>;

/** A page may show something else for another query, but not for what is open over it. */
function isElsewhere(one: Place, other: Place): boolean {
  return one.pathname !== other.pathname || splitQuery(one.search).own !== splitQuery(other.search).own;
}
