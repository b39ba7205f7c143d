export function FaviconBadge() {
  return null;
}
