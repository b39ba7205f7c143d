import * as imports from '../imports.ts';
import { json, multipart, sends } from './sends.ts';
import { file } from './specimens.ts';

const tasks = [{ title: 'Send the colours', source_project_name: 'Bolts', due_date: null }];

export const requests = sends(imports, {
  getImportSources: [[[], 'GET import/sources']],
  previewImport: [[['clickup', file('export.csv')], 'POST import/clickup/preview', multipart({ file: 'export.csv' })]],
  importTasks: [
    [
      [tasks, { Bolts: 'project-1' }],
      'POST projects/import-tasks',
      json({ tasks, project_id_map: { Bolts: 'project-1' } }),
    ],
  ],
});
