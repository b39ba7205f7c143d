export function StagingBanner() {
  return null;
}
