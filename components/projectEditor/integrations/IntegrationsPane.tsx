/*
 * Loads the integrations of the open project and hands them to the list, together with the request
 * so that the list can reload it. The inbound address is drawn from the project itself and so
 * doesn't wait for the request. Each change in the number of integrations is told to the project
 * through setCount.
 */
import { useEffect, useEffectEvent } from 'react';
import { getIntegrations } from '#core/services/integrations.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { useOpenProject } from '../openProject.ts';
import { InboundAddress } from './InboundAddress.tsx';
import { IntegrationList } from './IntegrationList.tsx';

/** How forms, other services and mails make tasks of the project. For owners: it holds the keys. */
export function IntegrationsPane() {
  const { projectId, saved, setCount } = useOpenProject();
  const request = useRequest(projectId, () => getIntegrations(projectId));
  // Who has tried a form meanwhile finds it counted.
  useRefetchOnReturn(() => void request.reload(), { minHiddenTime: 2000 });

  // Counts as 0 while there is no data, and that 0 is told too.
  const count = request.data?.integrations.length ?? 0;
  // An effect event sees the latest setCount without being a dependency, so a new function from
  // the context doesn't run the effect again.
  const tellCount = useEffectEvent(() => setCount('integrations', count));
  useEffect(() => tellCount(), [count]);

  const loading = (
    <div className="grid place-items-center py-16">
      <Spinner size="lg" />
      <span className="tlm-sr">Loading</span>
    </div>
  );
  return (
    <div className="grid gap-6 px-4 py-5 *:min-w-0 @xl:px-6">
      {saved?.inbound_email && <InboundAddress address={saved.inbound_email} />}
      <Loaded request={request} skeleton={loading} failureText="Failed to load integrations">
        {({ integrations }) => <IntegrationList projectId={projectId} integrations={integrations} request={request} />}
      </Loaded>
    </div>
  );
}
