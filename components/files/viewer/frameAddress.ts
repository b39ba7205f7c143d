import { storedAddress } from '#core/api/storedFiles.ts';
import { safeLink } from '#core/lib/links.ts';
import { settings } from '#core/settings.ts';

/**
 * The address of a link, when its page may be shown within ours: browsers refuse pages without encryption there, and
 * one of our own address could reach into ours.
 */
export function linkFrameAddress(link: string | null | undefined): string | undefined {
  const address = safeLink(link);
  return address && new URL(address).protocol === 'https:' && new URL(address).origin !== location.origin
    ? address
    : undefined;
}

/** The page of the outside viewer that shows a stored document; none when this deployment has no viewer. */
export function documentFrameAddress(path: string): string | undefined {
  const document = new URL(storedAddress(path), location.href).href.replace(/[%&#+]/g, encodeURIComponent);
  return settings.DOCUMENT_VIEWER_BASE
    ? `${settings.DOCUMENT_VIEWER_BASE}/gview?url=${document}&embedded=true`
    : undefined;
}
