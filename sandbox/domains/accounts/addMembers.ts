/*
 * Fills the agency with made-up people, each an account plus a company user, by copying an
 * existing member and giving the copy its own ids, name and address.
 */
import { AGENCY, who } from '../../demoIds.ts';
import type { Records } from '../../records.ts';
import { nextId } from '../../rows.ts';

const FIRST = ['Ada', 'Bo', 'Chen', 'Dora', 'Emil', 'Fatou', 'Goran', 'Hanne', 'Ines', 'Jon'];
const LAST = ['Aalto', 'Berg', 'Castell', 'Dahl', 'Eriksen', 'Ferro', 'Grimm', 'Holt', 'Iversen', 'Juhl', 'Kranz'];

/** Adds members to the agency until it has so many. */
export function addMembers(records: Records, count: number): void {
  const { users, companyUsers } = records;
  // Counts members of any status. If 9 are there, a count of 12 adds 3, and a count of 5 adds
  // none.
  const added = Math.max(0, count - companyUsers.filter(({ company_id }) => company_id === AGENCY).length);
  const [firstUser, firstMember] = [nextId(users), nextId(companyUsers)];
  const example = companyUsers.find(({ id }) => id === who.theo)!;
  const { password_hash } = users[0]!;
  for (let at = 0; at < added; at++) {
    const user_id = firstUser + at;
    // Ten first and eleven last names share no divisor, so a full name comes back only after 110
    // people.
    const name = `${FIRST[at % FIRST.length]} ${LAST[at % LAST.length]}`;
    const email = `user${user_id}@demo.test`;
    users.push({ id: user_id, name, email, password_hash, image_url: null, current_company_id: AGENCY });
    companyUsers.push({ ...example, id: firstMember + at, user_id, name, email, last_active_at: null });
  }
}
