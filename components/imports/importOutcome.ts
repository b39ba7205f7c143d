import type { ImportedProjects } from '#core/services/projects.ts';

/** "1 project", "2 projects" */
export const counted = (count: number, noun: string) => `${count} ${noun}${count === 1 ? '' : 's'}`;

/** "Imported 3 projects + 1 new client" */
export function describeImport({ projects = 0, clients_created = 0 }: ImportedProjects['totals']): string {
  const clients = clients_created === 0 ? '' : ` + ${counted(clients_created, 'new client')}`;
  return `Imported ${counted(projects, 'project')}${clients}`;
}
