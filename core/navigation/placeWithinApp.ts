/** A path that comes from outside, unless it could lead to another server. */
export function placeWithinApp(place: string | null | undefined): string | undefined {
  if (!place?.startsWith('/') || !URL.canParse(place, location.origin)) return undefined;
  // Judged as the browser reads it: it drops tabs, takes "\" for "/" and resolves dots.
  const { origin, pathname, search, hash } = new URL(place, location.origin);
  return origin === location.origin && !pathname.startsWith('//') ? pathname + search + hash : undefined;
}
