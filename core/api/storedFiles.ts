import { withoutReporting } from '../errors/captureClientError.ts';
import type { ServiceResult } from '../records/result.ts';
import { settings } from '../settings.ts';
import { saveFile, saveLinkedFile } from './saveFile.ts';
import { transferUnsigned, TransferRefused } from './transfer.ts';

// Whoever has the address of a stored file may read it, so these requests carry no token.

/** Where a stored file lies. */
export const storedAddress = (path: string) => `${settings.CHAT_FILES_BASE}/${path}`;

/** Throws when there is no such file. */
export async function readStoredText(path: string): Promise<string> {
  const response = await fetch(storedAddress(path));
  if (!response.ok) throw new Error(`HTTP ${response.status}`);
  return response.text();
}

/** Saves a file of ours under `name`. One of elsewhere is left to the browser, which saves or shows it. */
export async function downloadFile(address: string, name: string): Promise<ServiceResult> {
  if (!address.startsWith(storedAddress(''))) {
    saveLinkedFile(address, name);
    return { success: true };
  }
  try {
    const save = (content: Blob): ServiceResult => {
      saveFile(content, name);
      return { success: true };
    };
    return await transferUnsigned(address, {}, (response) => response.blob(), save);
  } catch (error) {
    withoutReporting(() => console.error('Failed to download file', error));
    return { success: false, status: error instanceof TransferRefused ? error.status : undefined };
  }
}
