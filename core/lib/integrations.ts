import type { FieldMapping } from '../records/integration.ts';

/** The keys that fill a task's fields until somebody names others. */
export const USUAL_KEYS = {
  subject: 'subject',
  detail: 'message',
  priority: 'priority',
  due_date: 'due_date',
  assignee_email: 'assignee',
  tags: 'tags',
} as const satisfies Omit<FieldMapping, 'custom_fields'>;

export type MappedField = keyof typeof USUAL_KEYS;

export const MAPPED_FIELDS = Object.keys(USUAL_KEYS) as readonly MappedField[];
