import { desktopBridge } from '../desktop/desktopBridge.ts';
import { resolveLink, safeLink } from '../lib/links.ts';
import { registerPersonalState } from '../session/personalState.ts';
import { settings } from '../settings.ts';
import type { Notice } from './notices.ts';

/** Tells the person in the way that the desktop or the browser has, also while they look at something else. */
export function showSystemNotice({ title, body, target }: Notice): void {
  try {
    const bridge = desktopBridge();
    if (bridge?.showNotification) bridge.showNotification(title, body, target);
    else showInBrowser({ title, body, target });
  } catch (error) {
    // Some browsers have the call and refuse it. The page tells it as well.
    console.warn('[Realtime] The notification could not be shown:', error);
  }
}

const shown = new Set<Notification>();
// The system would go on showing the messages of somebody who has left.
registerPersonalState(() => {
  for (const notification of shown) notification.close();
  shown.clear();
});

/** Permission is never asked for here. */
function showInBrowser({ title, body, target }: Notice): void {
  if (!('Notification' in window) || Notification.permission !== 'granted') return;
  const notification = new Notification(title, { body, icon: settings.APP_ICON_URL });
  shown.add(notification);
  notification.addEventListener('close', () => shown.delete(notification));
  notification.addEventListener('click', (click) => {
    const link = safeLink(resolveLink(target.link)?.href);
    if (!link) return; // the browser comes back to this page
    click.preventDefault();
    window.open(link, '_blank', 'noopener,noreferrer');
  });
}
