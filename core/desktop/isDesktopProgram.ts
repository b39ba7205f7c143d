/** Whether the page stands in a window of the desktop program: also in one that another page opened, which has no bridge. */
export const isDesktopProgram = (): boolean => navigator.userAgent.includes(' Electron/');
