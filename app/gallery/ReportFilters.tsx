import { useLayoutEffect, useState } from 'react';
import { ReportFilterPanel } from '#components/reports/ReportFilterPanel.tsx';
import { getInitialClientProjectFilters } from '#components/reports/reportFilterStore.ts';
import { invalidateClientsCache, seedClientsCache } from '#core/services/clients.ts';
import type { InvoiceableFilter } from '#core/services/timerLists.ts';
import { clients as sampleClients } from './sample.ts';
import { SampleStore } from './SampleStore.tsx';
import type { SectionProps } from './sections.ts';

export default function ReportFilters({ isDark }: SectionProps) {
  const [start] = useState(() => getInitialClientProjectFilters('timer-review'));
  const [clients, setClients] = useState(start.clients);
  const [projects, setProjects] = useState(start.projects);
  const [filter, setFilter] = useState<InvoiceableFilter>();
  // The panel loads the clients anew: these, not those of whoever is signed in.
  useLayoutEffect(() => {
    seedClientsCache({ success: true, clients: [...sampleClients] });
    return invalidateClientsCache;
  }, []);
  return (
    <SampleStore isDark={isDark}>
      <ReportFilterPanel
        isReviewPage
        onChangeFilter={setFilter}
        selectedClients={clients}
        setSelectedClients={setClients}
        selectedProjects={projects}
        setSelectedProjects={setProjects}
      />
      <p className="text-12 text-ink-3">
        The server is asked for <code className="break-all">{JSON.stringify(filter)}</code>
      </p>
    </SampleStore>
  );
}
