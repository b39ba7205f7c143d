import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { longJob } from '../api/longJob.ts';
import { apiPath } from '../lib/apiPath.ts';
import { answer, list, maybe } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';
import { type MailConnection, mailConnection } from '../records/settings.ts';

/** Without an outgoing server the three `smtp_` fields are null. */
export interface MailConnectionForm extends Pick<
  MailConnection,
  'host' | 'port' | 'username' | 'use_ssl' | 'smtp_host' | 'smtp_port' | 'smtp_encryption'
> {
  readonly label: string;
  readonly from_name: string;
  readonly signature: string;
  /** Only when one was typed; the stored one holds otherwise. */
  readonly password?: string;
}

interface Tested {
  readonly connection?: MailConnection;
  /** How many messages are in the inbox. */
  readonly mailbox_count?: number;
}

const saved = { connection: maybe(mailConnection) };
const tested = answer<Tested>(saved);

export function getMailConnections(signal?: AbortSignal) {
  return api.expecting({ connections: list(mailConnection) }).get('mail-connections', {}, signal);
}

export function createMailConnection(data: MailConnectionForm) {
  return api.expecting(saved).post('mail-connections', data, jsonBody);
}

/** Fields that are left out stay as they are. */
export function updateMailConnection(id: number, data: Partial<MailConnectionForm>) {
  return api.expecting(saved).put(apiPath`mail-connections/${id}`, data, jsonBody);
}

/** Tries settings that are not saved yet. A mail server that doesn't answer keeps ours waiting. */
export function testMailSettings(data: Partial<MailConnectionForm> = {}): Promise<ServiceResult<Tested, Tested>> {
  return api.expecting(tested).post('mail-connections/test', data, jsonBody, longJob());
}

/** Tries a saved mailbox, with what is given in place of what is stored. */
export function testMailConnection(
  id: number,
  data: Partial<MailConnectionForm> = {},
): Promise<ServiceResult<Tested, Tested>> {
  return api.expecting(tested).post(apiPath`mail-connections/${id}/test`, data, jsonBody, longJob());
}

export function deleteMailConnection(id: number) {
  return api.delete(apiPath`mail-connections/${id}`);
}

/** Has the mailbox send a message to itself. */
export function sendMailConnectionTest(id: number): Promise<ServiceResult<Tested, Tested>> {
  return api.expecting(tested).post(apiPath`mail-connections/${id}/test-send`, {}, jsonBody, longJob());
}
