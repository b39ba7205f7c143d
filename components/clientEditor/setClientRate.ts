import type { Client } from '#core/records/client.ts';
import { withoutStandIns } from '#core/records/record.ts';
import type { AppStore } from '#core/store/createAppStore.ts';

/** Shows what somebody costs for a client once the server has it. The store may have the client without its people. */
export function setClientRate(store: AppStore, client: Client, linkId: number, rate: number | null): void {
  const listed = store.now().clients.find(({ id }) => id === client.id);
  const { users = client.users }: Partial<Client> = listed ? withoutStandIns(listed) : {};
  const changed = users.map((user) =>
    user.pivot.id === linkId ? { ...user, pivot: { ...user.pivot, default_user_rate: rate } } : user,
  );
  store.updateItem('clients', { id: client.id, users: changed });
}
