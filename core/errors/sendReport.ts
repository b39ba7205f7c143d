import { loadOnDemand } from '../lib/loadOnDemand.ts';
import { redactText } from './redact.ts';

const LONGEST_REPORT = 6000;

/** Sends the parts that say something to the support team, without secrets. Rejects when that fails. */
export async function sendReport(parts: readonly string[]): Promise<void> {
  const report = {
    error: redactText(parts.filter(Boolean).join('\n\n')).slice(0, LONGEST_REPORT),
    url: redactText(location.href),
  };
  const { reportClientError } = await loadOnDemand(() => import('../services/support.ts'));
  await reportClientError(report);
}
