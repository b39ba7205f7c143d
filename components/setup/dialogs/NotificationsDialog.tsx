import { Bell } from 'lucide-react';
import { useRef, useState } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import { notificationEdits } from '#core/preferences/notificationEdits.ts';
import { saveSetting } from '#core/preferences/saveSetting.ts';
import type { NotificationPreferences } from '#core/records/settings.ts';
import { getNotificationPreferences, saveNotificationPreferences } from '#core/services/preferences.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { offerUndoUntilDone } from '#ui/toasts/offerUndoUntilDone.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { SetupDialogProps } from '../setupDialogs.ts';
import { CardDialog } from './CardDialog.tsx';
import { ChoiceList } from './ChoiceList.tsx';
import { finishCard } from './finishCard.ts';
import { NOTIFICATION_PRESETS, type NotificationPreset, PRESET_CHOICES } from './notificationPresets.ts';

const NOT_SAVED = "Couldn't save notification settings";

/** The settings may show them, too. */
const save = (preferences: NotificationPreferences) =>
  saveSetting(notificationEdits, preferences, () => saveNotificationPreferences(preferences));

/** Chooses in one go what the person is told of. */
export default function NotificationsDialog(props: SetupDialogProps) {
  return (
    <FadeOut isOpen={props.isOpen} ms={300}>
      <Presets {...props} />
    </FadeOut>
  );
}

function Presets(props: SetupDialogProps) {
  const [preset, setPreset] = useState<NotificationPreset>('default');
  /** The preferences as this dialog has read them first: a try without an answer may have replaced them since. */
  const former = useRef<NotificationPreferences>(undefined);
  const chosenInput = useRef<HTMLInputElement>(null);

  async function choose() {
    const present = await getNotificationPreferences();
    if (!present.success && present.signedOut) return;
    if (present.success) former.current ??= present;
    const before = former.current;
    const chosen = { ...(present.success && present), ...NOTIFICATION_PRESETS[preset] };
    const answer = await save(chosen);
    if (!answer.success) return toastFailure(answer, NOT_SAVED);
    if (before && !isEqualObject(before, chosen)) {
      offerUndoUntilDone({
        message: 'Notifications changed',
        undo: () => save(before),
        failureText: "Couldn't bring back your former notifications",
      });
    }
    await finishCard('notifications', props);
  }

  return (
    <CardDialog
      title="Tune your notifications"
      icon={Bell}
      isChanged={false}
      onClose={props.onClose}
      save={choose}
      saveLabel="Use this"
      failureText={NOT_SAVED}
      initialFocus={chosenInput}
      note={
        <a className="tlm-target text-primary-ink hover:underline" href="/settings?tab=notifications&from=setup">
          Fine-tune in Settings →
        </a>
      }
    >
      <ChoiceList
        label="Notifications"
        choices={PRESET_CHOICES}
        chosen={preset}
        onChoose={setPreset}
        chosenInput={chosenInput}
      />
    </CardDialog>
  );
}
