import type { Id } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import type { AppState } from '#core/store/state.ts';
import { isOnProject } from '../isOnProject.ts';

export type NamedLists = Pick<AppState, 'clients' | 'projects' | 'company_users'>;

interface TimerNames {
  /** Both only for time on a project. */
  readonly client: string | undefined;
  readonly project: string | undefined;
  readonly user: string | undefined;
}

/** Gives what finds the names for a timer's ids: for many timers in a row. */
export function readTimerNames({ clients, projects, company_users }: NamedLists): (timer: Timer) => TimerNames {
  const [clientNames, projectNames, people] = [clients, projects, company_users].map(namesById);
  return (timer) => ({
    client: isOnProject(timer) ? clientNames!.get(String(timer.client_id)) : undefined,
    project: projectNames!.get(String(timer.project_id)) ?? timer.project_name ?? undefined,
    user: people!.get(String(timer.company_user_id)),
  });
}

function namesById(rows: readonly { readonly id: Id; readonly name: string }[]): ReadonlyMap<string, string> {
  return new Map(rows.map(({ id, name }) => [String(id), name]));
}
