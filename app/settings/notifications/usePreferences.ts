import { useState } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import { mergeChanges } from '#core/lib/mergeChanges.ts';
import { notificationEdits } from '#core/preferences/notificationEdits.ts';
import { DEFAULT_NOTIFICATION_PREFERENCES, type NotificationPreferences } from '#core/records/settings.ts';
import { getNotificationPreferences, saveNotificationPreferences } from '#core/services/preferences.ts';
import { useSetting } from '#ui/hooks/useSetting.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

/** What was switched and not saved yet, and what it was switched from. */
interface Unsaved {
  readonly from: NotificationPreferences;
  readonly mine: NotificationPreferences;
}

const LOSS = { message: 'What you have switched in your notifications will be lost.' };

const layOver = (present: NotificationPreferences, { from, mine }: Unsaved) => mergeChanges(from, mine, present).merged;

/** What the person is told of, which is saved as a whole: only what was switched here replaces what the server has. */
export function usePreferences(isWanted: boolean, onSaved: () => void) {
  const stored = useSetting(notificationEdits, getNotificationPreferences, {
    usual: DEFAULT_NOTIFICATION_PREFERENCES,
    isWanted,
  });
  const [unsaved, setUnsaved] = useState<Unsaved>();
  const [isSaving, setIsSaving] = useState(false);
  const shown = stored.data && unsaved ? layOver(stored.data, unsaved) : stored.data;
  useUnsavedChangesGuard(!isEqualObject(shown, stored.data), LOSS, false, () => setUnsaved(undefined));

  function change(choice: Partial<NotificationPreferences>): void {
    if (stored.data && shown) setUnsaved({ from: stored.data, mine: { ...shown, ...choice } });
  }

  async function save(): Promise<void> {
    if (!stored.data || !shown) return;
    const sent = { from: stored.data, mine: shown };
    const edit = (present: NotificationPreferences) => layOver(present, sent);
    let whole: NotificationPreferences | undefined;
    setIsSaving(true);
    setUnsaved(undefined);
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
    setIsSaving(false);
    if (answer.success) {
      toastSuccess('Notification preferences saved');
      return onSaved();
    }
    setUnsaved((later) => ({ from: sent.from, mine: later ? layOver(sent.mine, later) : sent.mine }));
    toastFailure(answer, 'Failed to save preferences');
  }

  return { ...stored, data: shown, change, isSaving, save };
}
