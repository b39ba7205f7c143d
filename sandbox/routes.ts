import type { Routes } from './call.ts';
import { auth } from './domains/auth.ts';
import { bootstrap } from './domains/bootstrap.ts';
import { changelog } from './domains/changelog.ts';
import { chats } from './domains/chats.ts';
import { cliLogin } from './domains/cliLogin.ts';
import { clients } from './domains/clients.ts';
import { companies } from './domains/companies.ts';
import { files } from './domains/files.ts';
import { invitations } from './domains/invitations.ts';
import { members } from './domains/members.ts';
import { passwordReset } from './domains/passwordReset.ts';
import { editTimers } from './domains/editTimers.ts';
import { invoiceableTimers } from './domains/invoiceableTimers.ts';
import { planning } from './domains/planning.ts';
import { projectContracts } from './domains/projectContracts.ts';
import { projects } from './domains/projects.ts';
import { registration } from './domains/registration.ts';
import { setup } from './domains/setup.ts';
import { statuses } from './domains/statuses.ts';
import { support } from './domains/support.ts';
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
  ...files,
  ...projectContracts,
  ...statuses,
  ...planning,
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
