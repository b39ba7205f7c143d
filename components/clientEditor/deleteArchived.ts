/*
 * Asks for confirmation, deletes the client on the server and then takes it out of the store. The
 * store is left alone until the server has agreed or no longer knows the client, and a refusal is
 * returned instead of thrown.
 */
import { explained } from '#core/api/explained.ts';
import type { Client } from '#core/records/client.ts';
import { deleteClient } from '#core/services/clients.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

/** Asks, and deletes a client for good. Resolves to why it stays, if it does. */
export async function deleteArchived(store: AppStore, { id, name }: Client): Promise<Refusal | void> {
  const isMeant = await confirmed({
    title: `Delete ${name}?`,
    message: 'Are you sure you want to permanently delete this archived client? This action cannot be undone.',
    confirmLabel: 'Delete client',
  });
  if (!isMeant) return { isOwnChoice: true };
  const answer = await deleteClient(id);
  // A first try may have got no answer.
  if (!answer.success && Number(answer.status) !== 404) {
    // An empty `related` object counts as well. This matters only where the answer brings no
    // message, which goes first.
    const isBlocked = answer.blocked || answer.related;
    const { message, ...refusal } = explained(answer);
    return {
      ...refusal,
      message:
        message || (isBlocked ? 'This client has related items and cannot be deleted.' : 'Failed to delete client.'),
    };
  }
  // Also reached after a 404, so a repeated try tidies up too.
  store.setItemFn('clients', (clients) => clients.filter((client) => client.id !== id));
  toastSuccess('Client deleted.');
  return undefined;
}
