/** Where a person goes on who has just signed in: to `redirect`, else to where they were last, else to the start. */
export function placeAfterSignIn(redirect: string | null = null): string {
  return placeWithinApp(redirect) ?? placeWithinApp(localStorage.getItem('lastURL')) ?? '/';
}

/** Links from outside carry such places, so nothing that could lead to another server is followed. */
function placeWithinApp(place: string | null): string | undefined {
  if (!place?.startsWith('/') || !URL.canParse(place, location.origin)) return undefined;
  // Judged as the browser reads it: it drops tabs, takes "\" for "/" and resolves dots.
  const { origin, pathname, search, hash } = new URL(place, location.origin);
  return origin === location.origin && !pathname.startsWith('//') ? pathname + search + hash : undefined;
}
