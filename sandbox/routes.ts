import type { Routes } from './call.ts';
import { chats } from './domains/chats.ts';
import { support } from './domains/support.ts';

/** Every request that the server answers, by domain. */
export const routes: Routes = { ...chats, ...support };
