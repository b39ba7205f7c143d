/** Tells the window that waits for Google when another one is led back from there. */
export const otherWindows = 'BroadcastChannel' in globalThis ? new BroadcastChannel('calendar sign-ins') : undefined;
