import type { DesktopRequests } from '#core/desktop/messages.ts';
import type { Platform } from '../platform.ts';
import { isForTheSystem, isWebAddress } from './addresses.ts';

type Shell = Pick<Platform, 'shell'>;

/** Has the operating system open an address: a page in the browser, a letter in the mail program. */
export function openOutside({ shell }: Shell, address: string): void {
  if (!isForTheSystem(address)) return;
  shell.openExternal(address).catch((error) => console.warn('[Background] Could not open', address, error));
}

/** As the page's request, which takes addresses of the web alone. */
export async function openInBrowser(
  { shell }: Shell,
  address: unknown,
): Promise<ReturnType<DesktopRequests['open-external']>> {
  if (!isWebAddress(address)) return { success: false, error: 'Invalid URL' };
  await shell.openExternal(address);
  return { success: true };
}
