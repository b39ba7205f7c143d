import { withoutReporting } from '../errors/captureClientError.ts';
import type { ServiceResult } from '../records/result.ts';
import { settings } from '../settings.ts';
import { NO_ANSWER } from './noAnswer.ts';
import { saveFile, saveLinkedFile } from './saveFile.ts';
import { failedWith, transferUnsigned, TransferRefused } from './transfer.ts';

// Whoever has the address of a stored file may read it, so these requests carry no token.

/** Where a stored file lies. */
export const storedAddress = (path: string) => `${settings.CHAT_FILES_BASE}/${path}`;

export function readStoredText(path: string, signal?: AbortSignal): Promise<ServiceResult<{ text: string }>> {
  const finish = (text: string): ServiceResult<{ text: string }> => ({ success: true, text });
  return transferUnsigned(storedAddress(path), { signal }, (response) => response.text(), finish).catch(
    (error: unknown) =>
      error instanceof TransferRefused
        ? { success: false, status: error.status, message: `HTTP ${error.status}` }
        : failedWith(NO_ANSWER, 'Failed to read stored file')(error),
  );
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
