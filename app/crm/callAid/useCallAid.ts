/*
 * Holds the stored call aid, the person's unsaved edits on top of it, and the actions that send
 * either to the server. The request supplies the stored value; callAidDraft lives outside React,
 * is subscribed to, and lays the edits over that value, so what is shown derives from both. Saving
 * reads the server's newest aid first, merges the edits into it and sends the whole. Pasted text
 * goes another way: it replaces the aid and drops the draft.
 */
import { useEffect, useState, useSyncExternalStore } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { Clash } from '#core/lib/mergeChanges.ts';
import type { CallAid } from '#core/records/lead.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { getCallAid, saveCallAid } from '#core/services/callAid.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess, toastUndoable } from '#ui/toasts/toasts.ts';
import { callAidDraft } from './callAidDraft.ts';
import type { EditedCallAid } from './editedCallAid.ts';

interface Stored {
  readonly aid: CallAid;
  readonly is_starter: boolean;
}

/** Nothing may be edited that could not be read whole: it would be lost with the next save. */
async function load(signal?: AbortSignal): Promise<ServiceResult<Stored>> {
  const answer = await getCallAid(undefined, signal);
  if (!answer.success) return answer;
  const { aid, is_starter } = answer;
  // An answer without an aid is turned into a failure, so neither the editor nor save() goes on
  // with nothing in hand.
  if (!aid) return { success: false, status: 200, message: "The call aid couldn't be read." };
  return { success: true, aid, is_starter: is_starter === true };
}

type CallAidEdit = (edit: (aid: EditedCallAid) => EditedCallAid) => void;

/** The company's call aid under edit. It is saved whole, with what colleagues have changed meanwhile. */
export function useCallAid() {
  const request = useRequest('call aid', load);
  useRefetchOnReturn(() => void request.reload());
  const { reload } = request;
  useEffect(() => callAidDraft.onSavedElsewhere(() => void reload()), [reload]);
  const [isSaving, setIsSaving] = useState(false);
  const [pasted, setPasted] = useState('');
  useUnsavedChangesGuard(pasted.trim() !== '');
  // Called for the subscription alone: a change of the draft renders the hook again, and inHand
  // below is worked out afresh.
  useSyncExternalStore(callAidDraft.subscribe, callAidDraft.kept);
  const { data } = request;
  const inHand = data && callAidDraft.inHand(data.aid);
  // In an effect, since it may change the shared draft, which must not happen during rendering.
  useEffect(() => {
    if (data && inHand) callAidDraft.letGoOfSaved(data.aid);
  }, [data, inHand]);

  const edit: CallAidEdit = useSteadyCallback((change) => {
    if (data) callAidDraft.edit(data.aid, change);
  });

  const take = (aid: CallAid) => request.change((now) => ({ ...now, aid, is_starter: false }));

  async function save() {
    const newest = await load();
    if (!newest.success) return toastFailure(newest, "Couldn't save that");
    // Shown before the clashes are looked at, so that those on screen, which come from inHand, are
    // measured against the same aid as here.
    request.change(() => newest);
    const { clashes, isChanged } = callAidDraft.inHand(newest.aid);
    if (clashes.length > 0) return; // the person decides first
    if (isChanged) {
      const answer = await saveCallAid(callAidDraft.send(newest.aid));
      if (!answer.success) {
        // A failure without an answer leaves open whether the save arrived, so it is not noted as
        // a refusal.
        if (!isUnanswered(answer)) callAidDraft.noteRefused();
        return toastFailure(answer, "Couldn't save that");
      }
      take(answer.aid);
    }
    toastSuccess('Call aid saved.');
  }

  /** Resolves to whether the server could read it. */
  async function replace(): Promise<boolean> {
    const answer = await saveCallAid(pasted.trim());
    // The pasted text is cleared on success alone: one that the server could not read stays to be
    // corrected.
    if (answer.success) {
      setPasted('');
      callAidDraft.forget();
      take(answer.aid);
      toastSuccess('Call aid replaced.');
    } else toastFailure(answer, "Couldn't read that");
    return answer.success;
  }

  const whileSaving = async <Result>(step: () => Promise<Result>) => {
    setIsSaving(true);
    try {
      return await step();
    } finally {
      setIsSaving(false);
    }
  };

  return {
    request,
    inHand,
    isStarter: data?.is_starter === true,
    isSaving,
    edit,
    save: () => whileSaving(save),
    pasted,
    setPasted,
    replace: () => whileSaving(replace),
    decide(clash: Clash, text: string) {
      if (data) callAidDraft.settle(data.aid, clash, text);
    },
    discard() {
      // Taken before forget(), since this copy is what the undo brings back.
      const kept = callAidDraft.kept();
      callAidDraft.forget();
      void request.reload();
      if (kept) toastUndoable('Changes discarded', () => callAidDraft.bringBack(kept));
    },
  };
}
