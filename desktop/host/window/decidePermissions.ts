import type { Session } from '../platform.ts';
import { isForTheSystem, isOwnPage } from './addresses.ts';
import { takePress } from './presses.ts';

const OF_FRAMES = ['fullscreen'];
const OF_OUR_PAGE = [
  ...OF_FRAMES,
  'clipboard-sanitized-write',
  'notifications',
  // For a backend on this machine or in the local network. The page's own policy names it.
  'local-network',
  'local-network-access',
  'loopback-network',
];

/** Grants pages what ours needs, and frames within them a full screen. Electron grants everything where nobody decides. */
export function decidePermissions(session: Session, developmentAddress?: string): void {
  const isGranted = (permission: string, isMainFrame: boolean, address: string) =>
    (isMainFrame && isOwnPage(address, developmentAddress) ? OF_OUR_PAGE : OF_FRAMES).includes(permission);

  session.setPermissionRequestHandler((page, permission, answer, details) => {
    const { isMainFrame, requestingUrl, externalURL = '' } = details;
    // Frames go where they like, and Electron itself would hand the system whatever address they name.
    if (permission === 'openExternal') answer(isForTheSystem(externalURL) && takePress(page));
    else answer(isGranted(permission, isMainFrame, requestingUrl));
  });
  session.setPermissionCheckHandler((_page, permission, _origin, { isMainFrame, requestingUrl = '' }) =>
    isGranted(permission, isMainFrame, requestingUrl),
  );
}
