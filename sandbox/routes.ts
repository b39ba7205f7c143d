import type { Routes } from './call.ts';
import { auth } from './domains/auth.ts';
import { chats } from './domains/chats.ts';
import { clients } from './domains/clients.ts';
import { editTimers } from './domains/editTimers.ts';
import { invoiceableTimers } from './domains/invoiceableTimers.ts';
import { planning } from './domains/planning.ts';
import { projectContracts } from './domains/projectContracts.ts';
import { projects } from './domains/projects.ts';
import { statuses } from './domains/statuses.ts';
import { support } from './domains/support.ts';
import { timerChat } from './domains/timerChat.ts';
import { timers } from './domains/timers.ts';
import { trackTime } from './domains/trackTime.ts';

/** Every request that the server answers, by domain. */
export const routes: Routes = {
  ...auth,
  ...clients,
  ...projects,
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
