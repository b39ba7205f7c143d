import type { ExpenseMappings } from '#core/records/accounting.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { getExpenseMappings, saveExpenseMappings } from '#core/services/quickBooks.ts';
import type { MappedKind } from './mappedKinds.ts';

/** What somebody chose here for some kinds; null for no account. */
export type ChosenAccounts = Readonly<Partial<Record<MappedKind, NonNullable<ExpenseMappings[MappedKind]> | null>>>;

/** Saves accounts for some kinds. The others keep what they have by now: a colleague may have changed it. */
export async function saveChosenAccounts(
  chosen: ChosenAccounts,
): Promise<ServiceResult<{ readonly mappings: ExpenseMappings }>> {
  const now = await getExpenseMappings(new AbortController().signal); // not an older answer
  if (!now.success) return now;
  const wanted = Object.entries({ ...now.mappings, ...chosen }).filter(([, account]) => account?.id);
  const mappings = Object.fromEntries(wanted) as ExpenseMappings;
  const saved = await saveExpenseMappings(mappings);
  return saved.success ? { ...saved, mappings: saved.mappings ?? mappings } : saved;
}
