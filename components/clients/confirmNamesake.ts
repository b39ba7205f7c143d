import { findNamesake } from '#core/clients/findNamesake.ts';
import type { Client } from '#core/records/client.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';

/** Asks before there are two clients of one name. */
export async function confirmNamesake(name: string, id: Client['id']): Promise<boolean> {
  const namesake = await findNamesake(name, id);
  if (!namesake) return true;
  const { status } = namesake;
  const which = status === 'archived' || status === 'inactive' ? `an ${status}` : 'a'; // many lists leave those out
  return confirmed({
    title: `Create a second “${namesake.name}”?`,
    message: `You have ${which} client of this name already. Pickers and invoices show both alike.`,
    confirmLabel: 'Create',
    danger: false,
  });
}
