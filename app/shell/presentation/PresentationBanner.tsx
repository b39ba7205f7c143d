export function PresentationBanner() {
  return null;
}
