import type { UpdateStatus } from '#core/desktop/messages.ts';

/** What the person is told of a new version of the desktop program. */
export interface Update {
  readonly stage: 'none' | 'available' | 'downloading' | 'failed' | 'ready';
  readonly version: string;
  /** Whole, 0 to 100. */
  readonly percent: number;
  /** Why the download ended, or why the downloaded version could not be installed. */
  readonly failure: string;
  readonly isDismissed: boolean;
}

export const NO_UPDATE: Update = { stage: 'none', version: '', percent: 0, failure: '', isDismissed: false };

/** The notice after an event of the updater. A dismissed one is shown again only for a newly found version. */
export function followUpdate(update: Update, status: UpdateStatus): Update {
  switch (status.event) {
    case 'update-available':
      return { ...update, stage: 'available', version: status.version, isDismissed: false };
    case 'download-progress':
      return { ...update, stage: 'downloading', percent: Math.round(status.percent ?? 0) };
    case 'stalled':
      return {
        ...update,
        stage: 'failed',
        percent: Math.round(status.percent ?? 0),
        failure: 'The download stopped partway. This usually means the connection dropped.',
      };
    case 'update-downloaded':
      return { ...update, stage: 'ready', version: status.version, failure: '' };
    case 'error':
      if (!status.duringDownload) return update;
      return { ...update, stage: 'failed', failure: status.message || 'The download failed.' };
    case 'checking':
    case 'update-not-available':
      return update;
  }
}
