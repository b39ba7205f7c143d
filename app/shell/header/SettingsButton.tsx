import { Settings } from 'lucide-react';
import { Link, useNavigate } from 'react-router';
import { StepsLeft } from '#components/setup/StepsLeft.tsx';
import { formatShortcutKeys } from '#ui/keyboard/formatShortcutKeys.ts';
import { KEYBOARD_SHORTCUTS } from '#ui/keyboard/shortcuts.ts';
import { useShortcut } from '#ui/keyboard/useShortcut.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

const { OPEN_SETTINGS } = KEYBOARD_SHORTCUTS;

/** The way to the settings, by key as well, with the number of what is still to be set up. */
export function SettingsButton() {
  const navigate = useNavigate();
  useShortcut(OPEN_SETTINGS, () => void navigate('/settings'));
  return (
    <HoverTooltip text={`Settings (${formatShortcutKeys(OPEN_SETTINGS.keys)})`} className="relative">
      <Link id="header-settings-button" to="/settings" className="tlm-btn btn-ghost btn-icon" aria-label="Settings">
        <Settings className="tlm-i" />
      </Link>
      <StepsLeft className="tlm-corner-count" />
    </HoverTooltip>
  );
}
