import type { Records } from '../../records.ts';
import { nextId } from '../../rows.ts';
import type { ProjectRow } from './projectRecords.ts';

/** Makes the guests among people who are in projects now guests of their clients, too: without that they see none of them. */
export function openToGuests(projects: readonly ProjectRow[], people: readonly number[], records: Records): void {
  const { clientUsers, companyUsers } = records;
  const clients = new Set(projects.flatMap(({ client_id }) => client_id ?? []));
  for (const { id: company_user_id, user_role } of companyUsers) {
    if (user_role !== 'guest_user' || !people.includes(company_user_id)) continue;
    for (const client_id of clients) {
      if (clientUsers.some((link) => link.company_user_id === company_user_id && link.client_id === client_id))
        continue;
      clientUsers.push({ id: nextId(clientUsers), client_id, company_user_id, default_user_rate: null });
    }
  }
}
