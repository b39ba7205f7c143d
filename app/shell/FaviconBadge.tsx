import { useEffect } from 'react';
import { nameWindow } from '#core/navigation/nameWindow.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { drawBadge } from './drawBadge.ts';
import { useRoute } from './useRoute.ts';

/** The page's own icon, before any count was drawn on it. */
let plain: Pick<HTMLLinkElement, 'href' | 'type'> | undefined;

/** Shows in the browser's tab how many messages are unread. Draws nothing in the page. */
export function FaviconBadge() {
  const unread = useSelect('unreadNumMessages', (messages) => messages);
  const count = useRoute().isBare ? 0 : unread; // a document has no chats
  useEffect(() => {
    const icon = iconLink();
    plain ??= { href: icon.href, type: icon.type };
    const label = count > 99 ? '99+' : String(count);
    let isCurrent = true;
    function show(image: Pick<HTMLLinkElement, 'href' | 'type'>, unread: string): void {
      Object.assign(icon, image);
      nameWindow({ unread });
    }

    if (count > 0) {
      drawBadge(plain.href, label).then(
        (href) => isCurrent && show({ href, type: 'image/png' }, label),
        () => console.warn('Failed to load favicon for dynamic update'),
      );
    } else if (icon.href !== plain.href) show(plain, '');
    return () => void (isCurrent = false);
  }, [count]);
  return null;
}

function iconLink(): HTMLLinkElement {
  const found = document.querySelector<HTMLLinkElement>('link[rel*="icon"]');
  if (found) return found;
  const link = document.createElement('link');
  Object.assign(link, { rel: 'icon', type: 'image/png', href: '/favicon.ico' });
  document.head.append(link);
  return link;
}
