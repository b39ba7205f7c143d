const numbered = (kind: 'a' | 'b' | 'c') => (n: number) =>
  `${kind}${String(n).padStart(7, '0')}-0000-4000-8000-000000000000`;

/** Ids of the demo company's records, by their number. All other records have plain numbers. */
export const taskId = numbered('a');
export const projectId = numbered('b');
export const clientId = numbered('c');
