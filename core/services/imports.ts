import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { longJob } from '../api/longJob.ts';
import { readAnswer } from '../api/readAnswer.ts';
import { failureOf, transfer } from '../api/transfer.ts';
import { apiPath } from '../lib/apiPath.ts';
import {
  type ImportPreview,
  importPreview,
  type ImportSource,
  importSource,
  type ParsedRow,
} from '../records/import.ts';
import { answer, list } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';

const preview = answer<ImportPreview>(importPreview);

/** The tools whose exports can be imported. */
export function getImportSources() {
  return api
    .expecting<{ readonly sources: readonly ImportSource[] }>({ sources: list(importSource) })
    .get('import/sources');
}

/** Has the server read a tool's export. It may take any time, and nothing is stored yet. */
export async function previewImport(sourceId: ImportSource['id'], file: File): Promise<ServiceResult<ImportPreview>> {
  const path = apiPath`import/${sourceId}/preview`;
  const body = new FormData();
  body.append('file', file);
  try {
    return await transfer(
      path,
      { method: 'POST', body },
      (response) => response.json() as Promise<ServiceResult>,
      (sent) => readAnswer(`POST ${path}`, preview, sent),
    );
  } catch (error) {
    return failureOf(error, (status) => `Preview failed (HTTP ${status})`);
  }
}

/** Makes tasks in the projects that were imported from the same file: `projectIds` is what that import answered. */
export function importTasks(tasks: readonly ParsedRow[], projectIds: Readonly<Record<string, unknown>>) {
  return api
    .expecting<{
      readonly totals: { readonly tasks_created?: number; readonly skipped_no_project_match?: number };
    }>({ totals: {} })
    .post('projects/import-tasks', { tasks, project_id_map: projectIds }, jsonBody, longJob());
}
