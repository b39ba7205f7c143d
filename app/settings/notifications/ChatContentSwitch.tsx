import { useContext } from 'react';
import { changeCompanySettings } from '#core/company/changeCompanySettings.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { FeatureToggleRow } from '../FeatureToggleRow.tsx';

const FEATURE = {
  label: 'Show chat message content in notifications',
  description:
    'On by default. When off, email and push notifications for your company no longer include the message text — they just say a new message or update is waiting, and still open the chat when tapped.',
};

/** Whether what leaves the system quotes the company's chats. For owners. */
export function ChatContentSwitch() {
  const store = useContext(StoreContext)!;
  const isOn = useSelect('companySettings', (settings) => settings.show_chat_in_notifications !== false);
  async function toggle() {
    const answer = await changeCompanySettings(store, { show_chat_in_notifications: !isOn });
    if (!answer.success) toastFailure(answer, 'Failed to update setting');
  }
  return <FeatureToggleRow feature={FEATURE} isOn={isOn} onClick={() => void toggle()} />;
}
