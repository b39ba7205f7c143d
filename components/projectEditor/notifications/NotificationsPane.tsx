/*
 * Lists the events that a project can override, with a three-way toggle per channel in each row.
 * The open project supplies the overrides and the general choices; a click goes back through
 * setOverride with the key of the event and the channel, and shows once the overrides have
 * changed.
 */
import { Bell, Mail } from 'lucide-react';
import { Link } from 'react-router';
import { PROJECT_NOTIFICATION_SETTINGS } from '#core/lib/notifications.ts';
import { useOpenProject } from '../openProject.ts';
import { Pane } from '../Pane.tsx';
import { NotificationOverrideToggle } from './NotificationOverrideToggle.tsx';

/**
 * The channel is also the key into the overrides and defaults of an event, so it must match their
 * field names.
 */
const CHANNELS = [
  { channel: 'push', name: 'Push', Icon: Bell },
  { channel: 'email', name: 'Email', Icon: Mail },
] as const;

/** What the person is told of this project, where it differs from their general choice. */
export function NotificationsPane() {
  // An event or channel without an override gives undefined, shown as Default; a missing general
  // choice counts as off.
  const { saved, overrides, globalDefaults, setOverride } = useOpenProject();
  return (
    <Pane
      title="Notification Settings"
      text={
        <>
          Override your global defaults for this project. "Default" inherits from{' '}
          <Link to="/settings?tab=notifications" className="text-primary-ink">
            Settings &gt; Notifications
          </Link>
          .
        </>
      }
    >
      <ul>
        {PROJECT_NOTIFICATION_SETTINGS.map(({ label, globalKey }) => (
          <li
            key={globalKey}
            className="flex flex-wrap items-center gap-x-6 gap-y-2 border-b border-line py-2.5 last:border-0"
          >
            <span className="min-w-60 flex-1">{label}</span>
            {CHANNELS.map(({ channel, name, Icon }) => (
              <NotificationOverrideToggle
                key={channel}
                Icon={Icon}
                label={`${name}: ${label}`}
                value={overrides[globalKey]?.[channel]}
                globalValue={globalDefaults[globalKey]?.[channel] ?? false}
                disabled={!saved}
                onChange={(isOn) => setOverride(globalKey, channel, isOn)}
              />
            ))}
          </li>
        ))}
      </ul>
    </Pane>
  );
}
