import { sameId } from '#core/lib/sameId.ts';
import { roleOf } from '#core/session/role.ts';
import type { AppState } from '#core/store/state.ts';
import type { TaskStep } from '#core/tasks/undoneStep.ts';
import { isGuest } from '../../people/isGuest.ts';

type Asker = Pick<AppState, 'userData' | 'company_users'>;

/** Whether somebody may take a step back. Guests put no task on the job board and make no guest its owner, not even again. */
export function mayUndo({ before, changed }: Pick<TaskStep, 'before' | 'changed'>, asker: Asker): boolean {
  if (roleOf(asker.userData) !== 'guest_user') return true;
  const { status = before.status, owner = before.owner } = changed;
  const wasOffered = before.status === 'available' && status !== before.status;
  const formerOwner = asker.company_users.find(({ id }) => sameId(id, before.owner));
  const wasOfGuest = formerOwner !== undefined && isGuest(formerOwner) && !sameId(owner, before.owner);
  return !wasOffered && !wasOfGuest;
}
