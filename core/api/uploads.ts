import { apiPath } from '../lib/apiPath.ts';
import { withoutPiles } from '../lib/withoutPiles.ts';
import { type CompanyUser, companyUser } from '../records/person.ts';
import { answer, list, needed, type Reader, record } from '../records/record.ts';
import type { ServiceFailure, ServiceResult } from '../records/result.ts';
import { settings } from '../settings.ts';
import { answerIn } from './answerIn.ts';
import { isUnanswered } from './isUnanswered.ts';
import { jsonBody } from './jsonBody.ts';
import { pictureForm } from './pictureForm.ts';
import { readAnswer, readFrom } from './readAnswer.ts';
import { failedWith, failureOf, transfer, transferUnsigned } from './transfer.ts';

export interface UploadedFile {
  readonly file_path: string;
  readonly filename: string;
  readonly thumbnail_path: string | null;
  readonly thumbnail: string | null;
  readonly name: string;
  /** MIME type. */
  readonly type: string;
}

/** Stores of files call the same things by different names. The first that is there counts. */
const OTHER_NAMES: Readonly<Partial<Record<keyof UploadedFile, readonly string[]>>> = {
  file_path: ['key', 'Key', 'path', 'url', 'location', 'Location'],
  thumbnail_path: ['thumbnail', 'thumb', 'thumbnailKey'],
  name: ['originalname'],
  type: ['mimetype'],
};

const uploadedFile = record<UploadedFile>({ file_path: '', filename: '', name: '', type: '' }, (sent) => {
  const named = new Map(Object.entries(sent));
  const found: Partial<UploadedFile> = Object.fromEntries(
    Object.entries(OTHER_NAMES).map(([field, names]) => [field, names.map((name) => named.get(name)).find(Boolean)]),
  );
  return { ...found, filename: sent.file_path ?? found.file_path }; // without which projects and tasks can't show it
});

/** What a web page says of itself. */
export interface PageMetaData {
  readonly title?: string;
  readonly description?: string;
  readonly image?: string;
  readonly icon?: string;
}

const json = <Content extends object>(response: Response): Promise<Content> => response.json();

/** Saves a member's picture together with other fields of the member. */
export function uploadAvatar(
  companyUserId: number,
  file: File | null | undefined,
  fields: object = {},
): Promise<ServiceResult<{ company_user: CompanyUser }>> {
  const path = apiPath`company_users/${companyUserId}/avatar`;
  const headers = { 'X-Requested-With': 'XMLHttpRequest' };
  return sendForm(path, pictureForm(file, fields), headers)
    .then((saved) => readAnswer(`POST ${path}`, answer({ company_user: companyUser }), saved))
    .catch(refusedFiles('Avatar upload error'));
}

/** A file that the server answers without its path is missing in its place. */
export async function upload(
  files: Iterable<File>,
): Promise<ServiceResult<{ files: readonly (UploadedFile | undefined)[] }>> {
  const answer = await sendFiles('/upload', files, uploadedFile);
  if (!answer.success) return answer;
  return { ...answer, files: answer.files.map((file) => (file.file_path ? file : undefined)) };
}

export function uploadInvoice(files: Iterable<File>): Promise<ServiceResult<{ files: { file_path: string }[] }>> {
  return sendFiles('/invoice-upload', files, record<{ file_path: string }>({ file_path: needed }));
}

/** Imports an Asana export into a project. */
export function uploadAsanaJSON(file: File, projectId: string): Promise<ServiceResult> {
  const path = apiPath`upload-asana-json/${projectId}`;
  const body = new FormData();
  body.append('file', file);
  return sendForm(path, body).catch((error: unknown) => failureOf(error, () => 'Upload error'));
}

/** Asks what a link leads to, for its preview. */
export function getMetaData(url: string): Promise<ServiceResult<{ data: PageMetaData }>> {
  const init = { method: 'POST', headers: jsonBody, body: JSON.stringify({ url }) };
  const finish = (data: PageMetaData & { success?: boolean }): ServiceResult<{ data: PageMetaData }> =>
    data.success === false
      ? { success: false, status: 200, message: 'Metadata error' }
      : { success: true, data: withoutPiles(data) };
  return transferUnsigned(`${settings.SOCKET_BASE}/meta-scrape`, init, json, finish).catch(
    failedWith('Metadata error'),
  );
}

function sendForm(path: string | null, body: FormData, headers = {}): Promise<ServiceResult> {
  return transfer(path, { method: 'POST', headers, body }, json, answerIn);
}

/** Answers the stored files in the order of the sent ones. */
function sendFiles<Stored>(
  path: string,
  files: Iterable<File>,
  stored: Reader<Stored>,
): Promise<ServiceResult<{ files: readonly Stored[] }>> {
  const body = new FormData();
  for (const file of files) body.append('files', file);
  const finish = (sent: object): ServiceResult<{ files: readonly Stored[] }> => {
    const answer = answerIn(sent);
    if (!answer.success) return answer;
    const read = readFrom(`POST ${path}`, list(stored), sent, 'files') ?? [];
    if (read.length !== body.getAll('files').length) throw new Error('Not every file was stored.');
    return { success: true, files: read };
  };
  return transferUnsigned(settings.SOCKET_BASE + path, { method: 'POST', body }, json, finish).catch(
    refusedFiles('Upload error'),
  );
}

/** For `catch`: the message is the reason why the server refused. Where it gave none, the screen has words of its own. */
function refusedFiles(noted: string): (error: unknown) => ServiceFailure {
  return (error) => {
    const failure = failedWith(noted)(error);
    const { message } = failureOf(error, (status) => (status === 413 ? 'That is too large to be sent.' : ''));
    return { ...failure, message: (!isUnanswered(failure) && message) || undefined };
  };
}
