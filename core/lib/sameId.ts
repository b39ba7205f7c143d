export type Id = string | number;

/** Ids arrive as numbers or as text; a missing one equals nothing. */
export function sameId(one: Id | null | undefined, other: Id | null | undefined): boolean {
  return one !== null && one !== undefined && other !== null && other !== undefined && String(one) === String(other);
}
