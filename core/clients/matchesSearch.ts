import { foldText } from '../lib/foldText.ts';
import type { Client } from '../records/client.ts';

/** Whether a client's name or address has what is searched for, as typed. */
export function matchesSearch({ name, email }: Pick<Client, 'name' | 'email'>, search: string): boolean {
  const sought = foldText(search.trim());
  return [name, email].some((text) => foldText(text ?? '').includes(sought));
}
