const numbered = (kind: 'a' | 'b' | 'c') => (n: number) =>
  `${kind}${String(n).padStart(7, '0')}-0000-4000-8000-000000000000`;

/** Ids of the demo company's records, by their number. All other records have plain numbers. */
export const taskId = numbered('a');
export const projectId = numbered('b');
export const clientId = numbered('c');

/** The agency, and a second company that its owner also belongs to. */
export const AGENCY = 101;
export const SECOND_COMPANY = 102;
/** The client's company, which talks in a room of its own. */
export const KESTREL = 201;

/** Tickets are tasks of this project; whoever wrote one owns it. */
export const SUPPORT_PROJECT = projectId(5);
/** The numbers of the tickets' tasks. */
export const TICKETS = [59, 60] as const;

/** The agency's people by first name, as company users: where a record names a person, it names them so. */
export const who = {
  mara: 1001,
  priya: 1002,
  lena: 1003,
  theo: 1004,
  ivo: 1005,
  sam: 1006,
  ola: 1007,
  tomas: 1008,
  june: 1009,
} as const;
