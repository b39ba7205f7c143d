import { HardDrive } from 'lucide-react';
import { useMemo } from 'react';
import { formatStorageSize } from '#core/lib/formatStorageSize.ts';
import { readInstant } from '#core/lib/time.ts';
import type { StorageUsage } from '#core/records/company.ts';
import { getStorageUsage } from '#core/services/companies.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { barWidth } from './barWidth.ts';

/** How much room the company's files take. */
export default function UsageSettings() {
  const usage = useRequest('usage', async (signal) => {
    const answer = await getStorageUsage(signal);
    return answer.success ? answer : { ...answer, message: answer.message || 'Could not load storage usage.' };
  });
  return (
    <Loaded request={usage} skeleton={<p className="tlm-card p-4 text-ink-3 md:p-6">Loading storage usage…</p>}>
      {(found) => (
        <SettingsCard
          title="Storage"
          Icon={HardDrive}
          text="Everything your team has attached to tasks, projects and chat."
        >
          {found.measured_at ? (
            <Measured {...found} measured_at={found.measured_at} />
          ) : (
            <p className="text-ink-3">Not measured yet. This updates overnight.</p>
          )}
        </SettingsCard>
      )}
    </Loaded>
  );
}

function Measured({ measured_at, totals, projects }: StorageUsage & { readonly measured_at: string }) {
  const rows = useMemo(() => projects.map((project, id) => ({ ...project, id })), [projects]);
  const largest = projects[0]?.bytes ?? 0;
  return (
    <>
      <p className="text-ink-3">
        <b className="tlm-num mr-1 text-28 font-semibold text-ink">{formatStorageSize(totals.bytes)}</b>{' '}
        {`across ${totals.files.toLocaleString()} files`}
      </p>
      {projects.length === 0 ? (
        <p className="mt-4 text-ink-3">Nothing stored yet.</p>
      ) : (
        <>
          <h3 className="mt-5 mb-2 font-semibold">Where it is</h3>
          <LongList label="Storage by project" items={rows} rowHeight={44}>
            {({ project, bytes }) => (
              <div className="grid grid-cols-[minmax(0,1fr)_auto] gap-x-3 gap-y-1 py-2">
                <span className="truncate" title={project}>
                  {project}
                </span>
                <span className="tlm-num">{formatStorageSize(bytes)}</span>
                <span className="tlm-meter col-span-2 h-1">
                  <i className="bg-primary" style={{ width: `${barWidth(bytes, largest)}%` }} />
                </span>
              </div>
            )}
          </LongList>
        </>
      )}
      <p className="mt-3 text-12 text-ink-3">
        {`Measured ${readInstant(measured_at)?.toDate().toLocaleDateString()}. Updates overnight.`}
      </p>
    </>
  );
}
