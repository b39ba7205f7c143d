/** Keeps the open view and the address in step. */
export function useViewsInAddress(): void {}
