import type { Routes } from './call.ts';
import { auth } from './domains/auth.ts';
import { bootstrap } from './domains/bootstrap.ts';
import { changelog } from './domains/changelog.ts';
import { chats } from './domains/chats.ts';
import { clients } from './domains/clients.ts';
import { cliLogin } from './domains/cliLogin.ts';
import { commitments } from './domains/commitments.ts';
import { companies } from './domains/companies.ts';
import { editTimers } from './domains/editTimers.ts';
import { files } from './domains/files.ts';
import { invitations } from './domains/invitations.ts';
import { invoiceableTimers } from './domains/invoiceableTimers.ts';
import { members } from './domains/members.ts';
import { ownerSummary } from './domains/ownerSummary.ts';
import { passwordReset } from './domains/passwordReset.ts';
import { planning } from './domains/planning.ts';
import { projectContracts } from './domains/projectContracts.ts';
import { projectPage } from './domains/projectPage.ts';
import { projects } from './domains/projects.ts';
import { registration } from './domains/registration.ts';
import { resources } from './domains/resources.ts';
import { setup } from './domains/setup.ts';
import { statuses } from './domains/statuses.ts';
import { support } from './domains/support.ts';
import { taskChanges } from './domains/taskChanges.ts';
import { taskChat } from './domains/taskChat.ts';
import { taskDetails } from './domains/taskDetails.ts';
import { taskLeases } from './domains/taskLeases.ts';
import { taskPeople } from './domains/taskPeople.ts';
import { taskSearch } from './domains/taskSearch.ts';
import { timerChat } from './domains/timerChat.ts';
import { timers } from './domains/timers.ts';
import { trackTime } from './domains/trackTime.ts';

const domains: Routes = {
  ...auth,
  ...registration,
  ...passwordReset,
  ...invitations,
  ...cliLogin,
  ...members,
  ...companies,
  ...setup,
  ...changelog,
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
  ...projectContracts,
  ...statuses,
  ...planning,
  ...commitments,
  ...ownerSummary,
  ...timers,
  ...trackTime,
  ...editTimers,
  ...timerChat,
  ...invoiceableTimers,
  ...chats,
  ...support,
};

/** Every request that the server answers. */
export const routes: Routes = { ...domains, ...bootstrap(domains) };
