import type { ProjectIntegration } from '#core/records/integration.ts';
import type { Call } from '../../call.ts';
import { daysFrom } from '../../daysFrom.ts';
import { ownZone } from '../../zones.ts';
import { titleKey } from './inboundFields.ts';
import type { IntegrationRow } from './projectRecords.ts';

/** A command for a terminal that posts a sample to an integration, as its mapping wants it. */
export function sampleRequest(
  { webhook_url, api_key, name, field_mappings: keys }: ProjectIntegration & IntegrationRow,
  call: Call,
): string {
  const sample = [
    [titleKey(keys), `Test of "${name}"`],
    [keys.detail, 'Sent from a terminal to see whether the integration works.'],
    [keys.priority, 'high'],
    [keys.due_date, daysFrom(call.clock.now(), ownZone(call)).day(7)],
    [keys.assignee_email, call.me.email],
    [keys.tags, ['test']],
  ].filter(([key]) => key);
  return [
    `curl -X POST ${quoted(webhook_url)}`,
    `-H ${quoted(`X-API-Key: ${api_key}`)}`,
    `-H ${quoted('Content-Type: application/json')}`,
    `-d ${quoted(JSON.stringify(Object.fromEntries(sample)))}`,
  ].join(' \\\n  ');
}

/** One word for a shell, whatever is in it. */
const quoted = (word: string) => `'${word.replaceAll("'", String.raw`'\''`)}'`;
