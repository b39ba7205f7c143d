import type { Id } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import type { AppState } from '#core/store/state.ts';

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
  return ({ client_id, project_id, company_user_id }) => ({
    client: project_id ? clientNames!.get(String(client_id)) : undefined,
    project: project_id ? projectNames!.get(project_id) : undefined,
    user: people!.get(String(company_user_id)),
  });
}

function namesById(rows: readonly { readonly id: Id; readonly name: string }[]): ReadonlyMap<string, string> {
  return new Map(rows.map(({ id, name }) => [String(id), name]));
}
