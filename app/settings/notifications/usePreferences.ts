import { useEffect, useEffectEvent, useState } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import { mergeChanges } from '#core/lib/mergeChanges.ts';
import { notificationEdits } from '#core/preferences/notificationEdits.ts';
import { DEFAULT_NOTIFICATION_PREFERENCES, type NotificationPreferences } from '#core/records/settings.ts';
import { getNotificationPreferences, saveNotificationPreferences } from '#core/services/preferences.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useSetting } from '#ui/hooks/useSetting.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

/** What was switched, and what it was switched from. */
interface Switched {
  readonly from: NotificationPreferences;
  readonly mine: NotificationPreferences;
}

interface Unsaved {
  readonly switched?: Switched | undefined;
}

const NONE: Unsaved = {};
const PARTS: readonly FormPart<Unsaved>[] = [{ label: 'Notifications', fields: ['switched'] }];
const LOSS = { message: 'What you have switched in your notifications will be lost.' };

const layOver = (present: NotificationPreferences, { from, mine }: Switched) =>
  mergeChanges(from, mine, present).merged;

/** What the person is told of, which is saved as a whole: only what was switched here replaces what the server has. */
export function usePreferences(isWanted: boolean, onSaved: () => void) {
  const stored = useSetting(notificationEdits, getNotificationPreferences, {
    usual: DEFAULT_NOTIFICATION_PREFERENCES,
    isWanted,
  });
  const [{ switched }, keep, draft] = useFormDraft('Notifications', NONE, { parts: PARTS });
  /** What is on its way. It stays among what was switched until the server has it. */
  const [sent, setSent] = useState<Switched>();
  const later = switched && sent ? { from: sent.mine, mine: switched.mine } : switched;
  const shown = stored.data && later ? layOver(stored.data, later) : stored.data;
  const isChanged = !isEqualObject(shown, stored.data);
  useUnsavedChangesGuard(isChanged, LOSS, false, draft.beginAnew);
  /** Switched there and back, or saved in another window: nothing is left that could come back. */
  const isDone = switched !== undefined && !sent && !isChanged && stored.data && stored.failure === undefined;
  const forget = useEffectEvent(draft.beginAnew);
  useEffect(() => void (isDone && forget()), [isDone]);

  function change(choice: Partial<NotificationPreferences>): void {
    if (!stored.data || !shown) return;
    keep({ switched: { from: sent?.from ?? stored.data, mine: { ...shown, ...choice } } });
  }

  const endSave = useSteadyCallback((saved?: Switched) => {
    setSent(undefined);
    if (saved && isEqualObject(switched?.mine, saved.mine)) draft.beginAnew();
    else if (saved && switched) keep({ switched: { from: saved.mine, mine: switched.mine } });
  });
  async function save(): Promise<void> {
    if (!stored.data || !shown) return;
    const sending = { from: stored.data, mine: shown };
    const edit = (present: NotificationPreferences) => layOver(present, sending);
    let whole: NotificationPreferences | undefined;
    setSent(sending);
    if (switched) keep({ switched: sending });
    const answer = await stored.save(
      edit,
      async () => {
        // An answer of its own: one that is under way already may be older than what another window has saved.
        const newest = await getNotificationPreferences(new AbortController().signal);
        if (!newest.success) return newest;
        whole = edit(newest);
        return saveNotificationPreferences(whole);
      },
      () => whole,
    );
    endSave(answer.success ? sending : undefined);
    if (!answer.success) return toastFailure(answer, 'Failed to save preferences');
    toastSuccess('Notification preferences saved');
    onSaved();
  }

  return { ...stored, data: shown, change, isSaving: sent !== undefined, save, draft: isChanged ? draft : undefined };
}
