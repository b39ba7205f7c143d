/*
 * Draws the company-wide switch for chat text in notifications, reading the settings from the
 * store and saving the flipped value through useCompanySetting.
 */
import { START_STATE } from '#core/store/state.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useCompanySetting } from '../company/useCompanySetting.ts';
import { FeatureToggleRow } from '../FeatureToggleRow.tsx';

const FEATURE = {
  label: 'Show chat message content in notifications',
  description:
    'On by default. When off, email and push notifications for your company no longer include the message text — they just say a new message or update is waiting, and still open the chat when tapped.',
};

/** Whether what leaves the system quotes the company's chats. For owners. */
export function ChatContentSwitch({ isLoading }: { readonly isLoading: boolean }) {
  const settings = useSelect('companySettings', (company) => company);
  const { save } = useCompanySetting('Failed to update setting');
  // Being the very object of the start state means that no settings have arrived: a skeleton is
  // drawn while they load, and nothing once loading has ended without them.
  if (settings === START_STATE.companySettings) return isLoading && <div className="tlm-skeleton mb-2 h-10" />;
  // Just an explicit false is off; a missing field counts as on.
  const isOn = settings.show_chat_in_notifications !== false;
  const toggle = () => void save({ show_chat_in_notifications: !isOn });
  return <FeatureToggleRow feature={FEATURE} isOn={isOn} onClick={toggle} />;
}
