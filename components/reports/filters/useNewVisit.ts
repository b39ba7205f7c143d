import { useEffect, useEffectEvent } from 'react';
import { useLocation } from 'react-router';
import { readReportFiltersFromUrl } from './reportFilterStore.ts';

/** Runs `begin` when somebody who is on a report comes to it again by a link that names no filters, as the header's does. */
export function useNewVisit(begin: () => void): void {
  const { search } = useLocation();
  const visit = useEffectEvent(begin);
  useEffect(() => {
    if (!readReportFiltersFromUrl()) visit();
  }, [search]);
}
