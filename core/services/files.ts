import { api } from '../api/ApiClient.ts';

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
