/*
 * Checks `mayUndo` against the role of the person, the status and owner that the task had before,
 * and what the step changed.
 */
import { expect, test } from 'vitest';
import type { CompanyRole } from '#core/records/person.ts';
import type { TaskEdit } from '#core/tasks/taskEdits.ts';
import { sampleCompanyUser, sampleUserData } from '#testing/samples/person.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { mayUndo } from './mayUndo.ts';

const [guest, member] = [1006, 1004];
const company_users = [
  sampleCompanyUser({ id: guest, user_role: 'guest_user' }),
  sampleCompanyUser({ id: member, user_role: 'user' }),
];

// The columns are role, former status, former owner, change and answer. A task of guest 1006 that
// went to member 1004 would get a guest as owner again, so a guest may not undo that; closing it
// left the owner alone, so that may be undone.
test.each<[Exclude<CompanyRole, 'worker'>, string, number, TaskEdit, boolean]>([
  ['guest_user', 'open', member, { status: 'closed' }, true],
  ['guest_user', 'available', member, { status: 'closed' }, false],
  ['guest_user', 'available', member, { priority: 'low' }, true],
  ['guest_user', 'open', guest, { owner: member }, false],
  ['guest_user', 'open', guest, { status: 'closed' }, true],
  ['guest_user', 'open', member, { owner: null }, true],
  ['user', 'available', guest, { status: 'closed', owner: member }, true],
])('a %s takes back a change of a task that was "%s" and of %i: %o', (role, status, owner, changed, may) => {
  const userData = sampleUserData({ role });
  expect(mayUndo({ before: sampleTask({ status, owner }), changed }, { userData, company_users })).toBe(may);
});
