export function RouteChangeListener() {
  return null;
}
