/*
 * Checks when warnOfLogins speaks up before a task or one of its files is deleted. Logins can be
 * known in two ways, by a mark on the file or by the person's own entries, and the samples cover
 * both. The services are mocked, so each row decides which files the task and its sub-task have.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { TaskFile } from '#core/records/task.ts';
import { getSubtasks, getTaskQuick } from '#core/services/tasks.ts';
import { getPersonalEntries } from '#core/services/vault.ts';
import { startSession } from '#core/session/session.ts';
import { storedKeys } from '#core/vault/storedKeys.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleTask, sampleTaskDetails } from '#testing/samples/task.ts';
import { warnOfLogins } from './warnOfLogins.ts';

vi.mock('#core/services/tasks.ts');
vi.mock('#core/services/vault.ts');

/**
 * Has neither a mark nor entries, so it must not cause a warning.
 */
const plain: TaskFile = {
  ...{ id: 1, name: 'plan.pdf', type: 'application/pdf', filename: null, file_path: 'plan.pdf' },
  ...{ preview: null, description: null, instructions: null },
};
const withLogin = { ...plain, id: 2, has_vault_data: true };
/**
 * Carries no mark: its login is found only by asking for the personal entries, which the mock
 * below gives for this id alone.
 */
const withOwnLogin = { ...plain, id: 3 };

beforeEach(() => {
  startSession(sampleUserData());
  // Without stored keys the person counts as having no vault, and personal entries aren't asked
  // for at all.
  storedKeys.write({ publicKey: 'key', encryptedPrivateKey: 'sealed', salt: 'salt' });
  vi.mocked(getPersonalEntries).mockImplementation(async ({ id }) => {
    const lists = { personal_logins: id === withOwnLogin.id ? [{}] : [], personal_notes: [] };
    return { success: true, data: lists, ...lists };
  });
});

const OF_TASK = 'The logins that are kept with its files go, too.';
// With a file id only that file counts: for file 1 the marked file 2 beside it is ignored, and for
// file 2 the sentence says "it" instead of "its files".
test.each([
  [[plain], [], undefined, undefined],
  [[plain, withLogin], [], undefined, OF_TASK],
  [[plain], [withLogin], undefined, OF_TASK],
  [[withOwnLogin], [], undefined, OF_TASK],
  [[plain, withLogin], [], 1, undefined],
  [[plain, withLogin], [], 2, 'The logins that are kept with it go, too.'],
])('a task with the files %o, its sub-task with %o; of the file %s', async (files, ofPart, fileId, expected) => {
  // Sub-tasks are fetched only for a task that has this flag, so it follows from whether the row
  // gives the sub-task files.
  const task = sampleTask({ files, child_task_id: ofPart.length > 0 });
  vi.mocked(getTaskQuick).mockResolvedValue({ success: true, ...sampleTaskDetails(task) });
  vi.mocked(getSubtasks).mockResolvedValue({
    success: true,
    subtasks: [sampleTask({ files: ofPart })],
    task_users: [],
  });
  expect(await warnOfLogins(task.id, fileId)).toBe(expected);
});
