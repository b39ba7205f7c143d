import { isOwner } from '#core/session/role.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { ApiKeysCard } from './security/ApiKeysCard.tsx';
import { CoinbaseCard } from './security/CoinbaseCard.tsx';
import { DataExportCard } from './security/DataExportCard.tsx';

/** What lets others in from outside, and what leads the company's data out. The money and all data are for owners. */
export default function SecuritySettings() {
  const isForOwner = isOwner(useAppContext().state.userData);
  return (
    <>
      {isForOwner && <CoinbaseCard />}
      <ApiKeysCard />
      {isForOwner && <DataExportCard />}
      <SettingsCard title="More security settings">
        <p className="text-ink-3">
          Two-factor authentication, session management, and integration credentials will appear here as they ship.
        </p>
      </SettingsCard>
    </>
  );
}
