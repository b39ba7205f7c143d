/*
 * Pairs the type of an integration with the label that people read.
 */
import type { ProjectIntegration } from '#core/records/integration.ts';

/** Where requests come from, in menu order. */
export const INTEGRATION_TYPES = [
  { value: 'webhook', label: 'Webhook' },
  { value: 'wordpress', label: 'WordPress Form' },
  { value: 'zapier', label: 'Zapier' },
  { value: 'form', label: 'Web Form' },
  { value: 'api', label: 'Custom API' },
] as const;

export function typeLabel(type: ProjectIntegration['type']): string {
  // A type that is not in the list is shown by its raw value.
  return INTEGRATION_TYPES.find(({ value }) => value === type)?.label ?? type;
}
