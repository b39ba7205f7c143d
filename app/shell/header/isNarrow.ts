/** Whether the bar has room for no more than the menu and the avatar, as its classes "max-sm:" have it. */
export function isNarrow(): boolean {
  return window.matchMedia('(width < 640px)').matches;
}
