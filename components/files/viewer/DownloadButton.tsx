/*
 * A button that downloads one file under a given name. It shows a spinner while the request runs,
 * and a toast only when the failure is that nothing could be reached.
 */
import { Download } from 'lucide-react';
import { useState } from 'react';
import { isUnreachable } from '#core/api/isUnanswered.ts';
import { downloadFile } from '#core/api/storedFiles.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { toastError } from '#ui/toasts/toasts.ts';

interface DownloadButtonProps {
  readonly address: string;
  /** What the file is saved as. */
  readonly name: string;
  /** Written on the button; without it the icon stands alone. */
  readonly label?: string;
}

export function DownloadButton({ address, name, label }: DownloadButtonProps) {
  const [isBusy, setIsBusy] = useState(false);

  async function download() {
    // The button isn't disabled while busy, so a second press does arrive and is dropped here.
    if (isBusy) return;
    setIsBusy(true);
    const answer = await downloadFile(address, name);
    // Comes before the answer is looked at, so a failed download can be tried again.
    setIsBusy(false);
    if (!answer.success && isUnreachable(answer))
      toastError("Couldn't download the file. Check your connection and try again.");
  }

  return (
    <button
      type="button"
      className={label ? 'tlm-btn btn-primary' : 'tlm-btn btn-ghost btn-icon'}
      aria-label={label ? undefined : 'Download'}
      aria-busy={isBusy}
      onClick={() => void download()}
    >
      {isBusy ? <Spinner size="sm" /> : <Download className="tlm-i" />}
      {label}
    </button>
  );
}
