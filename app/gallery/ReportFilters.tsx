/*
 * Shows the report filter panel against the sample agency and prints the filter that it hands
 * back. The clients cache is filled from the samples while the first render runs, which comes
 * before an effect of the panel can read it. What the panel reports goes into state and is printed
 * as JSON below it, an empty space until the first report.
 */
import { useEffect, useState } from 'react';
import { ReportFilterPanel } from '#components/reports/filters/ReportFilterPanel.tsx';
import { useChosenProjects } from '#components/reports/filters/useChosenProjects.ts';
import { invalidateClientsCache, seedClientsCache } from '#core/services/clients.ts';
import type { InvoiceableFilter } from '#core/services/timerLists.ts';
import { clients as sampleClients } from '#testing/samples/agency.ts';
import { SampleStore } from './SampleStore.tsx';
import type { SectionProps } from './sections.ts';

export default function ReportFilters({ isDark }: SectionProps) {
  const chosenProjects = useChosenProjects('timer-review');
  const [filter, setFilter] = useState<InvoiceableFilter>();
  // The panel loads the clients anew as soon as it is there: these, not those of whoever is signed in.
  useState(() => seedClientsCache({ success: true, clients: [...sampleClients] }));
  // The effect does nothing on mount: it returns the function itself as its cleanup, so the sample
  // clients leave the cache with this section.
  useEffect(() => invalidateClientsCache, []);
  return (
    <SampleStore isDark={isDark}>
      <ReportFilterPanel {...chosenProjects} isReviewPage onChangeFilter={setFilter} />
      <p className="text-12 text-ink-3">
        The server is asked for <code className="break-all">{JSON.stringify(filter)}</code>
      </p>
    </SampleStore>
  );
}
