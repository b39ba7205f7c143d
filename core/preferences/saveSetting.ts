import { holdWindowFor } from '../navigation/holdWindowFor.ts';
import type { ServiceResult } from '../records/result.ts';
import type { Edit, Edits } from '../store/edits.ts';

/** Each person has one record of each kind of settings. */
export const OWN = 'own';

const otherWindows = 'BroadcastChannel' in globalThis ? new BroadcastChannel('saved settings') : undefined;

/**
 * Shows an edit of the signed-in person's settings at once and sends it, after those made before. `take` says what the server
 * has by then, where that is more than the edit. A failure takes it back, and no other; the caller tells of it.
 */
export async function saveSetting<Setting extends object>(
  edits: Edits<Setting>,
  edit: Edit<Setting>,
  send: () => Promise<ServiceResult<object>>,
  take?: () => Edit<Setting> | undefined,
): Promise<ServiceResult<object>> {
  const answer = await holdWindowFor(edits.addEdit(OWN, edit).save(send, () => take?.()));
  if (answer.success) tellOtherWindows(edits);
  return answer;
}

type OfKind = Pick<Edits<object>, 'kind'>;

/** For a setting that is saved by other means. */
export const tellOtherWindows = ({ kind }: OfKind) => otherWindows?.postMessage(kind);

/** Calls back when settings of that kind were saved in another window. Returns the end of it. */
export function onSavedElsewhere({ kind }: OfKind, callBack: () => void): () => void {
  const onMessage = ({ data }: MessageEvent) => void (data === kind && callBack());
  otherWindows?.addEventListener('message', onMessage);
  return () => otherWindows?.removeEventListener('message', onMessage);
}
