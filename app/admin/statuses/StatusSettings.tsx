export function StatusSettings() {
  return null;
}
