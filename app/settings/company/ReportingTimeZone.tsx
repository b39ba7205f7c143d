import { ZoneSelect } from '#ui/forms/ZoneSelect.tsx';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { useCompanySetting } from './useCompanySetting.ts';

const TEXT =
  'Invoiceable, payable, profitability, and invoice reports bucket timers into days and months using this timezone — so a month is the same for everyone on your team, no matter where they are. Leave as “Each viewer’s own timezone” to fall back to whoever is looking. Personal daily reports always use the viewer’s timezone.';

/** The zone in which money is counted. */
export function ReportingTimeZone({ zone }: { readonly zone: string }) {
  const { saveUndoably } = useCompanySetting('Failed to update reporting timezone');
  return (
    <SettingsCard title="Reporting timezone" text={TEXT}>
      <ZoneSelect
        aria-label="Reporting timezone"
        none="Each viewer’s own timezone"
        savesAtOnce
        value={zone}
        onChange={({ target: { value: timezone } }) => {
          const message = timezone ? `Reporting timezone set to ${timezone}` : 'Reporting timezone cleared';
          void saveUndoably({ timezone }, { timezone: zone }, message);
        }}
      />
    </SettingsCard>
  );
}
