import type { Routes } from './call.ts';
import { auth } from './domains/auth.ts';
import { chats } from './domains/chats.ts';
import { clients } from './domains/clients.ts';
import { commitments } from './domains/commitments.ts';
import { files } from './domains/files.ts';
import { ownerSummary } from './domains/ownerSummary.ts';
import { planning } from './domains/planning.ts';
import { projectPage } from './domains/projectPage.ts';
import { projects } from './domains/projects.ts';
import { resources } from './domains/resources.ts';
import { statuses } from './domains/statuses.ts';
import { support } from './domains/support.ts';
import { taskChanges } from './domains/taskChanges.ts';
import { taskChat } from './domains/taskChat.ts';
import { taskDetails } from './domains/taskDetails.ts';
import { taskLeases } from './domains/taskLeases.ts';
import { taskPeople } from './domains/taskPeople.ts';
import { taskSearch } from './domains/taskSearch.ts';
import { timers } from './domains/timers.ts';

/** Every request that the server answers, by domain. */
export const routes: Routes = {
  ...auth,
  ...clients,
  ...projects,
  ...projectPage,
  ...resources,
  ...files,
  ...taskSearch,
  ...taskDetails,
  ...taskChanges,
  ...taskPeople,
  ...taskChat,
  ...taskLeases,
  ...statuses,
  ...planning,
  ...commitments,
  ...ownerSummary,
  ...timers,
  ...chats,
  ...support,
};
