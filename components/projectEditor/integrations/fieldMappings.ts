/*
 * Describes how task fields map to the keys that an outside system sends, for the mapping editor,
 * form drafts and the sample. MAPPING_ROWS fixes the order and labels of the plain fields, and
 * MAPPING_PARTS builds on it and adds the custom fields, so a new row reaches both. The sample is
 * written line by line, without custom fields.
 */
import { type MappedField, USUAL_KEYS } from '#core/lib/integrations.ts';
import { dayIn } from '#core/lib/time.ts';
import type { FieldMapping } from '#core/records/integration.ts';

export const USUAL_MAPPING: FieldMapping = { ...USUAL_KEYS, custom_fields: [] };

/** As the editor shows them. */
export const MAPPING_ROWS: readonly {
  readonly field: MappedField;
  readonly label: string;
  readonly placeholder: string;
}[] = [
  { field: 'subject', label: 'Task Title', placeholder: 'e.g., subject, title, name' },
  { field: 'detail', label: 'Description', placeholder: 'e.g., message, description, body' },
  { field: 'priority', label: 'Priority', placeholder: 'e.g., priority, urgency' },
  { field: 'due_date', label: 'Due Date', placeholder: 'e.g., due_date, deadline' },
  { field: 'assignee_email', label: 'Assignee Email', placeholder: 'e.g., assignee, email, assigned_to' },
  { field: 'tags', label: 'Tags', placeholder: 'e.g., tags, labels, categories' },
];

/** For the draft of a form that holds a mapping. */
export const MAPPING_PARTS = [
  ...MAPPING_ROWS.map(({ field, label }) => ({ label, fields: [field] })),
  {
    label: 'Custom Fields',
    fields: ['custom_fields'] as const,
    // Puts the pairs into one line of text, such as "phone → tel, city → town"; an empty list
    // gives an empty string.
    words: ({ custom_fields }: FieldMapping) =>
      custom_fields.map(({ internal, external }) => `${internal} → ${external}`).join(', '),
  },
];

/** What an outside system would send by this mapping. */
export function samplePayload(keys: FieldMapping): string {
  // Stringifying the key as well escapes quotes in names that users typed.
  const line = (key: string, value: unknown) => `  ${JSON.stringify(key)}: ${JSON.stringify(value)}`;
  return [
    '{',
    `${line(keys.subject, 'Question about opening hours')},`,
    `${line(keys.detail, 'Are you open on Sunday?')},`,
    `${line(keys.priority, 'high')}, // becomes the tag "priority-high"`,
    `${line(keys.due_date, dayIn(14))},`,
    `${line(keys.assignee_email, 'alex@example.com')},`,
    line(keys.tags, ['website', 'question']).replace('","', '", "'),
    '}',
  ].join('\n');
}
