/*
 * Pins down how chat messages are sorted into kinds, grouped by sender, ticked and listed with
 * their files. Each case overrides a few fields of `sampleMessage`, so the expected values also
 * rest on that sample's defaults, such as its id `m1` and its time. A change to those defaults can
 * break cases here without any rule having changed.
 */
import { expect, test } from 'vitest';
import { sampleMessage } from '#testing/samples/chatPanel.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { filesOfMessage } from './files/filesOfMessage.ts';
import { kindOfMessage } from './kindOfMessage.ts';
import { startsGroup } from './startsGroup.ts';
import { toggleCheckbox } from './toggleCheckbox.ts';

// Being from the program wins over being deleted, hence 'activity' for the system message with
// `deleted_at`. Wording counts in any case of letters: "Updated the task" matches, "updated the
// colours" doesn't.
test.each<[fields: Partial<ShownMessage>, kind: ReturnType<typeof kindOfMessage>]>([
  [{}, 'written'],
  [{ is_bot: true, type: 'file' }, 'written'],
  [{ type: 'project_updated' }, 'activity'],
  [{ is_system: true, deleted_at: '2026-01-05 09:00:00' }, 'activity'],
  [{ company_user_id: null }, 'activity'],
  [{ message: 'I Updated the task, see there' }, 'activity'],
  [{ message: 'I updated the colours' }, 'written'],
  [{ deleted_at: '2026-01-05 09:00:00' }, 'deleted'],
])('%o is %s', (fields, kind) => {
  expect(kindOfMessage(sampleMessage(fields))).toBe(kind);
});

// Only full minutes count, and more than 5 are needed: 5:59 gives 5 and stays in the group, 6:00
// gives 6 and begins a new one.
test.each<[what: string, fields: Partial<ShownMessage>, previous: Partial<ShownMessage>, starts: boolean]>([
  ['5 minutes 59 seconds later', { created_at: '2026-01-05T09:05:59Z' }, {}, false],
  ['6 minutes later', { created_at: '2026-01-05 09:06:00' }, {}, true],
  ['somebody else', { company_user_id: 1 }, {}, true],
  ['their bot', { is_bot: true }, {}, true],
  ['below a change that they made', {}, { type: 'task_updated' }, true],
])('%s: a group of its own begins as told', (_, fields, previous, starts) => {
  expect(startsGroup(sampleMessage(fields), sampleMessage(previous))).toBe(starts);
});

// Lines count from 0. In the first case the indent stays, the blanks after the bullet shrink to
// one, the empty `[]` becomes `[x]`, and the second box on the line is left alone.
test.each([
  ['a\n  -   [] b [ ]', 1, true, 'a\n  - [x] b [ ]'],
  ['[X]  done', 0, false, '[ ]  done'],
  ['no box', 0, true, undefined],
  ['[ ] one line', 1, true, undefined],
])('"%s", line %i, ticked: %o', (text, line, isTicked, changed) => {
  expect(toggleCheckbox(text, line, isTicked)).toBe(changed);
});

test('files are known by type or ending, keep their place, and open at safe addresses alone', () => {
  // The first name hides a right-to-left override, which would make "fdp.exe" read as "exe.pdf";
  // it must be gone from the result. The last address has no host, so that file keeps its name but
  // gets no address.
  const attachments = [
    { url: 'https://files.test/brief.PDF', type: null, name: 'invoice\u202Efdp.exe', thumbnail: null },
    { url: 'https://files.test/1', type: 'image/png', name: null, thumbnail: 'https://files.test/1-small' },
    { url: 'https://', type: 'video/mp4', name: 'Film', thumbnail: null },
  ];
  expect(filesOfMessage(sampleMessage({ attachments }))).toEqual([
    {
      id: 'm1-att-0',
      kind: 'file',
      address: 'https://files.test/brief.PDF',
      thumbnail: expect.any(String),
      name: 'invoicefdp.exe',
    },
    {
      id: 'm1-att-1',
      kind: 'image',
      address: 'https://files.test/1',
      thumbnail: 'https://files.test/1-small',
      name: 'Image',
    },
    { id: 'm1-att-2', kind: 'video', address: undefined, thumbnail: undefined, name: 'Film' },
  ]);
  const file_path = attachments[1]!.url;
  // The message is the same file as its second attachment, which is therefore listed once, in
  // front. The others keep the ids of their old positions, so `m1-att-2` isn't renumbered. That
  // attachment has no name, so the message text "Map" serves.
  const own = sampleMessage({ attachments, file_path, file_type: 'image/png', is_file: true, message: 'Map' });
  expect(filesOfMessage(own).map(({ id, name }) => `${id} ${name}`)).toEqual([
    'm1 Map',
    'm1-att-0 invoicefdp.exe',
    'm1-att-2 Film',
  ]);
});
