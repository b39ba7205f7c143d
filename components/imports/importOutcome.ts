/*
 * Puts the totals of a project import into one sentence; missing totals count as zero.
 */
import { counted } from '#core/lib/counted.ts';
import type { ImportedProjects } from '#core/services/projects.ts';

/** "Imported 3 projects + 1 new client" */
export function describeImport({ projects = 0, clients_created = 0 }: ImportedProjects['totals']): string {
  // Zero new clients go unmentioned: "Imported 3 projects".
  const clients = clients_created === 0 ? '' : ` + ${counted(clients_created, 'new client')}`;
  return `Imported ${counted(projects, 'project')}${clients}`;
}
