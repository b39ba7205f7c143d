import { isRecord } from '../lib/parseRecord.ts';
import { withoutStandIns } from '../records/record.ts';

/** Options of a request whose fields are sent as JSON instead of a form. */
export const jsonBody = { 'Content-Type': 'application/json' } as const;

/** Fields as the body of such a request. A row that the server sent goes back as it came. */
export function toJson(fields: object): string {
  return JSON.stringify(fields, (_, value: unknown) => (isRecord(value) ? withoutStandIns(value) : value));
}
