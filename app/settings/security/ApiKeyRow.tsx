/*
 * Shows one API key with its dates and a button that revokes it. A press asks first, and
 * `useRevoke` does the work only after a yes; it also gets `onChanged`, which in `ApiKeysCard`
 * reloads the list.
 */
import { KeyRound } from 'lucide-react';
import { localMinute } from '#core/lib/localMinute.ts';
import type { ApiKey } from '#core/records/settings.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { SettingsEntry } from '../SettingsEntry.tsx';
import { useRevoke } from './useRevoke.ts';

interface ApiKeyRowProps {
  readonly apiKey: ApiKey;
  readonly onChanged: () => Promise<void>;
}

export function ApiKeyRow({ apiKey, onChanged }: ApiKeyRowProps) {
  const { name, is_current, created_at, last_used_at } = apiKey;
  // `isRevoking` belongs to this row, so the buttons of other keys do not look busy with it.
  const { isRevoking, revoke } = useRevoke(apiKey, onChanged);

  const askToRevoke = async () => {
    // The current key gets another warning, because revoking it ends the person's own session and
    // not just that of some program.
    const isSure = await confirmed({
      title: `Revoke "${name}"?`,
      message: is_current
        ? "This is the key your current session is using — you'll be logged out and need to log in again."
        : 'Any client using this key will immediately stop working. This cannot be undone.',
      confirmLabel: 'Revoke',
    });
    // A no ends here, with nothing sent.
    if (isSure) await revoke();
  };

  // Where `localMinute` gives nothing for a date, "Never" takes its place, so a key without a last
  // use reads "Last used Never".
  return (
    <li>
      <SettingsEntry
        Icon={KeyRound}
        name={name}
        badge={
          is_current && (
            <HoverTooltip
              text="This is the key your current browser session is using"
              className="tlm-badge badge-success flex-none"
            >
              CURRENT
            </HoverTooltip>
          )
        }
        details={`Created ${localMinute(created_at) ?? 'Never'} · Last used ${localMinute(last_used_at) ?? 'Never'}`}
      >
        <BusyButton
          className="btn-ghost -mr-3 flex-none text-danger-ink"
          label={rowLabel('Revoke', name)}
          isBusy={isRevoking}
          onClick={() => void askToRevoke()}
        >
          Revoke
        </BusyButton>
      </SettingsEntry>
    </li>
  );
}
