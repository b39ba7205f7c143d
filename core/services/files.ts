import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { ProjectResource } from '../records/project.ts';

/** Stores files; the answer's `files` have their order. */
export function uploadFiles(files: Iterable<File>) {
  return api.upload(files);
}

export function uploadInvoiceFiles(files: Iterable<File>) {
  return api.uploadInvoice(files);
}

/** What a page says of itself, for the preview of a link to it. */
export function getLinkPreview(url: string) {
  return api.getMetaData(url);
}

/** The text of a Markdown file; none when the server keeps it as an ordinary file. */
export function getFileMarkdown(id: ProjectResource['id'], signal?: AbortSignal) {
  return api.expecting<{ content?: string | null }>({}).get(apiPath`file/${id}/markdown`, {}, signal);
}

export function saveFileMarkdown(id: ProjectResource['id'], content: string) {
  return api.post(apiPath`file/${id}/markdown`, { content }, jsonBody);
}
