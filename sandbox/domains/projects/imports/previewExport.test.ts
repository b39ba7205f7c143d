/*
 * Runs files as other tools write them through readExport and then previewExport, and compares the
 * projects and tasks proposed. Contents are built in memory, as text or as a workbook. The last
 * test covers files that are broken, empty or without lines.
 */
import { utils, write } from '@e965/xlsx';
import { expect, test } from 'vitest';
import { previewExport } from './previewExport.ts';
import { readExport } from './readExport.ts';

function workbook(lines: readonly (readonly unknown[])[]): ArrayBuffer {
  const book = utils.book_new(utils.aoa_to_sheet(lines as unknown[][]), 'board');
  return write(book, { type: 'array', bookType: 'xlsx' }) as ArrayBuffer;
}

/**
 * The name 'export' turns up as the project where no column names one, and 'Other tool' is shown
 * where the file doesn't reveal its tool.
 */
const preview = async (content: BlobPart) =>
  previewExport(await readExport(new File([content], 'export')), 'Other tool', 'UTC');

const NO_DAY = { due_date: null };

// Each case gives the tool, the content, and the expected rows and tasks; only the fields written
// here are compared, but the lists must be equally long. 1710115200000 is midnight UTC on
// 2024-03-11. In the workbook, group titles and repeated heads are no tasks. 31/12/2026 can only
// put the day first, so 04/03/2026 in the same column is 4 March. "Projekt" is no known name, so
// each line is passed on as both project and task, numbered after the blank line is dropped.
test.each([
  [
    'ClickUp',
    'Task Name,Status,Due Date,Assignees,List Name,Folder Name,Task Content\n' +
      'Pin colours,in progress,1710115200000,"[Ada, ada@x.test]",Shop,Bolts,"Two\nlines"\nNo list,,,,,,\n',
    [{ client_name: 'Bolts', project_name: 'Shop', assignees: ['ada@x.test'] }],
    [
      { title: 'Pin colours', source_project_name: 'Shop', status: 'in progress', due_date: '2024-03-11' },
      { title: 'No list', source_project_name: null, ...NO_DAY },
    ],
  ],
  [
    'Other tool',
    workbook([
      ['Trail finder'],
      [],
      ['This month'],
      ['Name', 'Person', 'Status', 'Date'],
      ['Pin colours', 'Ada', 'Done', new Date(2024, 2, 11, 12)],
      ['Next month'],
      ['Name', 'Person', 'Status', 'Date'],
      ['Print', '', '', ''],
    ]),
    [{ client_name: 'Trail finder', project_name: 'Trail finder' }],
    [
      { title: 'Pin colours', source_project_name: 'Trail finder', status: 'Done', due_date: '2024-03-11' },
      { title: 'Print', source_project_name: 'Trail finder', ...NO_DAY },
    ],
  ],
  [
    'Trello',
    JSON.stringify({
      name: 'Shop',
      lists: [{ id: 1, name: 'Doing' }],
      cards: [
        { name: 'Pin colours', idList: 1, due: '2024-03-11T10:00:00Z', closed: false },
        { name: 'Archived', closed: true },
      ],
    }),
    [{ client_name: 'Shop', project_name: 'Shop' }],
    [{ title: 'Pin colours', source_project_name: 'Shop', status: 'Doing', due_date: '2024-03-11' }],
  ],
  [
    'Asana',
    JSON.stringify({
      data: [
        {
          gid: '7',
          name: 'Pin colours',
          completed: true,
          assignee: { email: 'ada@x.test' },
          memberships: [{ project: { name: 'Shop' } }],
        },
      ],
    }),
    [{ client_name: 'Shop', project_name: 'Shop', assignees: ['ada@x.test'] }],
    [{ title: 'Pin colours', source_project_name: 'Shop', status: 'Completed', ...NO_DAY }],
  ],
  [
    'Other tool',
    'Name\tCustomer\tZip\nShop\tBolts\t04998\nShop\tNuts\t\n',
    [
      { client_name: 'Bolts', project_name: 'Shop', client_zip: '04998' },
      { client_name: 'Nuts', project_name: 'Shop', client_zip: null },
    ],
    [],
  ],
  [
    'Other tool',
    'Project;Aufgabe;Due date\nShop;Pin colours;04/03/2026\nShop;Print;31/12/2026\nShop;Ship;soon\n',
    [{ client_name: 'Shop', project_name: 'Shop' }],
    [{ due_date: '2026-03-04' }, { due_date: '2026-12-31' }, { due_date: 'soon' }],
  ],
  [
    'Other tool',
    'Name;Projekt;Status\nPin colours;Laden;\n;;\nPrint;Laden;Done\n',
    [0, 1].map((line) => ({ client_name: null, project_name: 'export', line })),
    [
      { title: 'Pin colours', line: 0 },
      { title: 'Print', status: 'Done', line: 1, _raw: { 1: 'Laden' } },
    ],
  ],
])('an export of %s becomes projects and tasks', async (tool, content, rows, tasks) => {
  const read = await preview(content);
  expect(read.display_name).toBe(tool);
  expect(read).toMatchObject({ rows, tasks });
  const columns = new Set(read.source_columns.map(({ key }) => key));
  // Every column offered for pairing must have its cell in _raw, and no cell may lack a column.
  expect(new Set(Object.keys(read.rows[0]!._raw!))).toEqual(columns);
  // Both targets must be listed even where no column fills them, as in the last case.
  expect(read.field_map.map(({ target }) => target)).toEqual(expect.arrayContaining(['client_name', 'project_name']));
});

test('what is no table is refused in words', async () => {
  // The opening brace sends this to the JSON reader, whose error readExport rewords.
  await expect(preview('{"cards": [')).rejects.toThrow("This file can't be read");
  await expect(preview('')).resolves.toMatchObject({ rows: [], tasks: [] });
  // Columns without lines are not offered; the diagnostics say why the preview is empty.
  const heads = { source_columns: [], diagnostics: [expect.stringContaining('no lines')] };
  await expect(preview('Name,Due\n')).resolves.toMatchObject(heads);
});
