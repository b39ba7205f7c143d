/** Changes the query of the page's address in its place, without a new step in the history. */
export function replaceQuery(change: (query: URLSearchParams) => void): void {
  const address = new URL(location.href);
  const before = String(address.searchParams);
  change(address.searchParams);
  if (String(address.searchParams) === before) return; // however the address spells it
  try {
    history.replaceState(history.state, '', address); // the state is the router's
  } catch {
    return; // Safari refuses when there were too many changes within seconds.
  }
  // The router reads the address again, as after a step back or forward.
  window.dispatchEvent(new PopStateEvent('popstate', { state: history.state }));
}
