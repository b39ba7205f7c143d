import { beginWithTasks } from '#components/tasks/browse/beginWithTasks.ts';
import { splitQuery } from '#core/navigation/viewsInQuery.ts';
import type { ServiceSuccess } from '#core/records/result.ts';
import type { TaskPage } from '#core/services/taskLists.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { isOwner } from '#core/session/role.ts';
import { readSession } from '#core/session/session.ts';
import { readAddress } from '#ui/browse/addressKeys.ts';
import { waitBriefly } from '#ui/loading/waitBriefly.ts';
import { readStandupTab } from '../standupTab.ts';
import { TEAM_KEYS } from './teamAddress.ts';
import { readTeamMode } from './teamMode.ts';
import { nameTeamList, searchTeamTasks } from './teamRequest.ts';

/** Leaves as soon as the page's code is there, or takes over what `prefetch.js` has asked for. */
function askEarly() {
  if (location.pathname !== '/user-tasks' || !isOwner(readSession()) || readStandupTab() !== 'team') return undefined;
  const address = readAddress(TEAM_KEYS, new URLSearchParams(splitQuery(location.search).own));
  const mode = readTeamMode();
  const names = nameTeamList(address, mode);
  return { names: JSON.stringify(names), list: names.list, request: searchTeamTasks(address, mode, 1) };
}

let first = askEarly();
/** What the client has begun with. */
let drawn: ServiceSuccess<TaskPage> | undefined;

export const forgetFirstTasks = () => void (first = drawn = undefined);
registerPersonalState(forgetFirstTasks);

export const firstTasks =
  first &&
  waitBriefly(
    first.request.then((answer) => {
      if (first && answer.success && beginWithTasks(first.list, answer)) drawn = answer;
    }),
  );

/** The first page of a list, where the client has begun with it. */
export const readFirstTasks = (names: object) => (first?.names === JSON.stringify(names) ? drawn : undefined);

/** The request for a list's first page, for the first who needs it. */
export function takeFirstTasks(names: object): Promise<Awaited<ReturnType<typeof searchTeamTasks>>> | undefined {
  const request = first?.names === JSON.stringify(names) ? first.request : undefined;
  forgetFirstTasks();
  return request;
}
