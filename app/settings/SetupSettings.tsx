import { ListChecks } from 'lucide-react';
import { Link } from 'react-router';
import { SetupChecklist } from '#components/setup/SetupChecklist.tsx';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { ReplayTourRow } from './setup/ReplayTourRow.tsx';
import { RestartSetupRow } from './setup/RestartSetupRow.tsx';
import { ToolRow } from './ToolRow.tsx';

export default function SetupSettings() {
  return (
    <>
      <section aria-label="Setup" className="tlm-card p-4 md:p-6">
        <div className="mb-4 flex flex-wrap items-baseline gap-x-2.5">
          <h2 className="text-16 font-semibold">Setup</h2>
          <p className="text-12 text-ink-3">Configure the basics of how Tallowmere works for your team.</p>
        </div>
        <SetupChecklist />
      </section>
      <SettingsCard title="Preferences & tour">
        <ReplayTourRow />
        <ToolRow
          Icon={ListChecks}
          title="Set up Tallowmere"
          text="A short page with a few opinionated decisions about how the app should behave for you. Skipped cards stay available; you can run through them again any time."
        >
          <Link to="/setup" className="tlm-btn btn-secondary">
            Open setup
          </Link>
        </ToolRow>
        <RestartSetupRow />
      </SettingsCard>
    </>
  );
}
