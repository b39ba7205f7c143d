/*
 * Draws one checkbox row for a setting that its parent holds. Both the value and the save function
 * come in as props, so nothing is remembered here: a click hands the new value and the request for
 * it to save, and the box shows whatever counting the parent passes down next.
 */
import { useId } from 'react';
import type { BotCounting } from '#core/records/settings.ts';
import { setBotMessageCounting } from '#core/services/preferences.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { DescribedChoice } from '#ui/forms/DescribedChoice.tsx';
import type { SettingState } from '#ui/hooks/useSetting.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

interface BotInterruptSectionProps {
  /** None while they are loading. */
  readonly counting: BotCounting | undefined;
  readonly save: SettingState<BotCounting>['save'];
}

/** Whether messages of bots count like those of people. */
export function BotInterruptSection({ counting, save }: BotInterruptSectionProps) {
  // One id is shared by the row and its checkbox, which also derives the id of its description
  // from it.
  const id = useId();
  async function change(isOn: boolean) {
    // The first argument is the changed value, the second the request that stores it.
    const answer = await save({ bot_messages_notify: isOn }, () => setBotMessageCounting(isOn));
    if (!answer.success) toastFailure(answer, "Couldn't save");
  }
  return (
    <div className="border-t border-line py-1">
      <DescribedChoice
        id={id}
        title="Let bots interrupt me like people do"
        description="Off by default. A bot writing in a chat shows a dot rather than adding to your unread count, and does not notify your phone, so you can see there is something there without being told someone is waiting on you. A bot that @mentions you always counts and always notifies."
      >
        {counting ? (
          <Checkbox
            id={id}
            aria-describedby={`${id}_text`}
            checked={counting.bot_messages_notify}
            onChange={({ target }) => void change(target.checked)}
          />
        ) : (
          <span className="tlm-skeleton size-4 rounded-chip" />
        )}
      </DescribedChoice>
    </div>
  );
}
