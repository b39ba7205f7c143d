/** Whether a field that takes the focus brings up a keyboard, which covers half the screen. */
export const hasScreenKeyboard = (): boolean => window.matchMedia('(pointer: coarse)').matches;
