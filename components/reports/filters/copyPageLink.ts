import { getWebUrl } from '#core/lib/links.ts';

/** Puts the public address of the page in view on the clipboard; says whether that went well. */
export async function copyPageLink(): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(getWebUrl());
    return true;
  } catch {
    return false;
  }
}
