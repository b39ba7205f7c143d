/*
 * Follows one small file through the pairing of columns: the list is built, a first mapping is
 * guessed, and rows are filled by it, before and after changes. The fixtures build on each other,
 * so changing FILE or COLUMNS alters what most tests expect. The collecting of addresses is tested
 * apart, with rows of its own.
 */
import { expect, test } from 'vitest';
import {
  applyImportMapping,
  buildImportColumns,
  collectAssigneeEmails,
  initialImportMapping,
} from './importColumns.ts';

const FIELDS = ['client_name', 'project_name', 'client_city'];
/**
 * Two columns share the name “Town”, so that their keys alone tell them apart.
 */
const FILE = [
  { key: '0', label: 'List Name', sample: 'Shop' },
  { key: '1', label: 'Town' },
  { key: '2', label: 'Town' },
];
/**
 * The first entry matches “List Name” despite its spaces and case, the second loses because the
 * first for a name holds, and “Folder” is no column of the file, so it becomes a derived one.
 */
const COLUMNS = buildImportColumns(FILE, [
  { source: ' list name ', target: 'project_name' },
  { source: 'List Name', target: 'client_city' },
  { source: 'Folder', target: 'client_name', sample: 'Bolts' },
]);
/**
 * The cells in _raw go by column key. There is no client_city, so that can come from a cell alone.
 */
const ROW = {
  client_name: 'Bolts',
  project_name: 'Shop',
  assignees: ['a@x'],
  _raw: { 0: 'Shop', 1: 'York', 2: 'Leeds' },
};

test('what the server has made of something else stands before the columns of the file', () => {
  expect(COLUMNS.map(({ key, label, parserTarget }) => [key, label, parserTarget])).toEqual([
    ['@derived:client_name', 'Folder', 'client_name'],
    ['0', 'List Name', 'project_name'],
    ['1', 'Town', undefined],
    ['2', 'Town', undefined],
  ]);
});

test('names are guessed only where there are cells to fill the fields with', () => {
  const known = { '@derived:client_name': 'client_name', 0: 'project_name' };
  // The first “Town” takes client_city; the second finds no field left and stays unpaired.
  expect(initialImportMapping(COLUMNS, FIELDS, true)).toEqual({ ...known, 1: 'client_city', 2: '' });
  expect(initialImportMapping(COLUMNS, FIELDS, false)).toEqual({ ...known, 1: '', 2: '' });
});

const AUTO = initialImportMapping(COLUMNS, FIELDS, true);
test.each([
  ['as guessed', {}, { client_name: 'Bolts', project_name: 'Shop', client_city: 'York' }],
  ['another column', { 1: '', 2: 'client_city' }, { client_name: 'Bolts', project_name: 'Shop', client_city: 'Leeds' }],
  ['none, which takes away what the server had filled in', { 0: '' }, { client_name: 'Bolts', client_city: 'York' }],
  [
    'what the server made goes into another field',
    { '@derived:client_name': 'client_city', 0: 'client_name', 1: '' },
    { client_name: 'Shop', client_city: 'Bolts' },
  ],
])('a field is filled from its column: %s', (_, changes, fields) => {
  // The assignees belong to no column and are kept, while _raw is dropped.
  expect(applyImportMapping([ROW], COLUMNS, AUTO, { ...AUTO, ...changes })).toEqual([
    { ...fields, assignees: ['a@x'] },
  ]);
});

test('each person is invited once, by the address as it was first written', () => {
  const rows = [
    { assignees: [' Ada@x.test ', { email: 'bo@x.test' }, 'Cy', null, { email: 7 }] },
    { assignees: null, _assignees: ['ada@X.test', 'di@x.test'] },
    { assignees: 'eve@x.test' },
    {},
  ];
  // “Cy” has no @, 7 is no text and the third row holds no list, so these are passed over. The
  // second row falls back to _assignees, where Ada's address differs in case only.
  expect(collectAssigneeEmails(rows)).toEqual([
    { email: 'Ada@x.test' },
    { email: 'bo@x.test' },
    { email: 'di@x.test' },
  ]);
});
