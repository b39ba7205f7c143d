import { useState } from 'react';
import { getInitialClientProjectFilters, type ReportPage } from './reportFilterStore.ts';

export type ChosenProjects = ReturnType<typeof useChosenProjects>;

/** The clients and projects chosen for a report: its page has them, and hands them to its filter panel. */
export function useChosenProjects(page: ReportPage) {
  const [start] = useState(() => getInitialClientProjectFilters(page));
  const [selectedClients, setSelectedClients] = useState(start.clients);
  const [selectedProjects, setSelectedProjects] = useState(start.projects);
  return { selectedClients, selectedProjects, setSelectedClients, setSelectedProjects };
}
