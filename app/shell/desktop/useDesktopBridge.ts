/** Feeds the desktop's tray and badge, and hears the tray's commands. */
export function useDesktopBridge(): void {}
