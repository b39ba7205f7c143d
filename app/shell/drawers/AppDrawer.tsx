export function AppDrawer() {
  return null;
}
