/** The sign-in page, from where people go on to `place`, a path with its query. */
export function signInPath(place: string): string {
  return `/login?${new URLSearchParams({ redirect: place })}`;
}
