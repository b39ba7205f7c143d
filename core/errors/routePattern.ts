const ID = /^(\d+|[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12})$/i;

/** The page's path without its ids, so that the same failure on two records reads the same. */
export function routePattern(): string {
  return withoutIds(location.pathname);
}

export function withoutIds(path: string): string {
  return path
    .split('/')
    .map((segment) => (ID.test(segment) ? ':id' : segment))
    .join('/');
}
