import { apiPath } from '../lib/apiPath.ts';
import { present } from '../lib/clock.ts';
import { percentEncode } from '../lib/percentEncode.ts';
import type { ServiceResult } from '../records/result.ts';
import { isRefused } from './isRefused.ts';
import { saveFile } from './saveFile.ts';
import { failedWith, failureOf, transfer } from './transfer.ts';

/** Saves a project's tasks. */
export function downloadCsv(projectId: string): Promise<ServiceResult> {
  return download(apiPath`load-project-csv/${projectId}`, `project-${projectId}.csv`).catch(
    failedWith('Error downloading CSV'),
  );
}

/** Saves the payments of a client (its `client_company_id`, else its `id`), or of all clients for an empty text. */
export function downloadInvoicePaymentsCsv(clientId: number | string): Promise<ServiceResult> {
  return download(
    `invoice_payments/csv?client=${percentEncode(clientId)}`,
    `payments${timeStamp()}.csv`,
    'application/x-www-form-urlencoded',
  ).catch(failedWith('Error downloading CSV'));
}

/** Saves all data of the company. Unlike the others it throws when it fails, with the text to show. */
export function downloadAccountData(): Promise<ServiceResult> {
  return download('company/export-data', `tallowmere-export-${timeStamp()}.json`).catch((error: unknown) => {
    const failure = failureOf(error, () => '');
    if (failure.authExpired) return failure; // the sign-in page says so
    if (failure.status === 403) throw new Error('Only admins can export company data.', { cause: error });
    const reason = isRefused(failure) ? failure.message : '';
    throw new Error(`Failed to export account data. ${reason}`.trim(), { cause: error });
  });
}

function download(path: string | null, name: string, accept = 'application/json'): Promise<ServiceResult> {
  return transfer(
    path,
    { headers: { Accept: accept } },
    (response) => response.blob(),
    (content): ServiceResult => {
      saveFile(content, name);
      return { success: true };
    },
  );
}

/** Now as YYYYMMDDHHmmss, by the person's own clock. */
function timeStamp(): string {
  const now = new Date(present());
  const local = new Date(now.getTime() - now.getTimezoneOffset() * 60_000);
  return local.toISOString().replace(/\D/g, '').slice(0, 14);
}
