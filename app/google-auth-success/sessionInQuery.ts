import type { UserData } from '#core/records/person.ts';

type Nested = { [field: string]: string | number | Nested | undefined };

const NUMBERS = ['id', 'user_id', 'company_id', 'expires_in', 'setup_pending_count', 'feed_review_cycle_business_days'];
const NO = ['0', 'false', ''];

/** What the server tells through the address: "companyUser[user_role]=admin" is a field of the record `companyUser`. */
export function parseNestedQuery(query: URLSearchParams): Nested {
  const record = emptyRecord();
  for (const [name, value] of query) {
    const path = name.split(/[[\]]/).filter(Boolean);
    const last = path.pop();
    if (last === undefined) continue;
    let within = record;
    for (const field of path) {
      const inner = within[field];
      within = typeof inner === 'object' ? inner : (within[field] = emptyRecord());
    }
    within[last] = meaning(last, value);
  }
  return record;
}

/** The session that a record holds; none when the server refused, or when something is missing without which nobody is signed in. */
export function sessionOf(record: Nested): UserData | undefined {
  const { status, access_token, auth_token, companyUser } = record;
  const isMember = typeof companyUser === 'object' && Boolean(companyUser.id);
  const isWhole = status === 'active' && isMember && Boolean(access_token ?? auth_token);
  return isWhole ? (record as unknown as UserData) : undefined;
}

/** Without a prototype, since strangers can write the names of its fields. */
function emptyRecord(): Nested {
  return Object.create(null) as Nested;
}

function meaning(field: string, value: string): string | number | undefined {
  if (NUMBERS.includes(field)) return Number(value);
  return NO.includes(value) ? undefined : value;
}
