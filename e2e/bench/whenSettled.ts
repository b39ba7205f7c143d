/** Resolves when nothing is left to be drawn: lists first draw what the window has room for. */
export const whenSettled = () => new Promise((resolve) => requestIdleCallback(resolve));
