/** The sign-in page, from where people go on to `place`, a path with its query; without one, to where they were last. */
export function signInPath(place?: string | null): string {
  return place ? `/login?${new URLSearchParams({ redirect: place })}` : '/login';
}
