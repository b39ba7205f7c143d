import { useEffect, useEffectEvent, useRef } from 'react';
import type { Project } from '#core/records/project.ts';

/** Calls back when a chat's project has gone to another client: what was said with the former one leaves its room. */
export function useClientChange(clientId: Project['client_id'] | undefined, onChange: () => void): void {
  const change = useEffectEvent(onChange);
  const before = useRef(clientId);
  useEffect(() => {
    if (before.current !== undefined && before.current !== clientId) change();
    before.current = clientId;
  }, [clientId]);
}
