/*
 * Defines which fields an import can fill and how the projects are laid out for review. The
 * mapping step takes its choices, labels and required fields from the three lists, and the review
 * table takes its columns from REVIEW_COLUMNS. The two sides are tied by field name alone, so a
 * new project field has to be entered on both, or it would be filled without being seen in the
 * review.
 */
import type { ReviewColumn } from '../review/ReviewTable.tsx';

/** What can be filled from a file: the fields of a project with its client, or those of a task. */
export interface FieldList {
  /**
   * In the order of the labels. A field left out here can't be chosen, even if it still has a
   * label.
   */
  readonly ids: readonly string[];
  readonly labels: Readonly<Record<string, string>>;
  /**
   * Each needs a label, since mappingFault names the missing ones by it.
   */
  readonly required: readonly string[];
}

const toFieldList = (labels: FieldList['labels'], required: FieldList['required']): FieldList => ({
  ids: Object.keys(labels),
  labels,
  required,
});

/**
 * Spread into both the project fields and the review columns, so these details keep the same names
 * and order in the two.
 */
const CLIENT_DETAILS = {
  client_url: 'Client URL',
  client_address1: 'Address 1',
  client_address2: 'Address 2',
  client_city: 'City',
  client_state: 'State',
  client_zip: 'Zip',
  client_tax_id: 'Tax ID',
};

export const PROJECT_IMPORT_FIELDS = toFieldList(
  {
    client_name: 'Client name',
    project_name: 'Project name',
    project_acronym: 'Project acronym',
    project_url: 'Project URL',
    project_rate: 'Project rate',
    client_rate: 'Client rate',
    client_email: 'Client email',
    client_phone: 'Client phone',
    client_representative: 'Representative',
    ...CLIENT_DETAILS,
  },
  ['client_name', 'project_name'],
);

/**
 * Just the title is required: a task without one is left out by listTasks, and the other fields
 * may stay empty.
 */
export const TASK_IMPORT_FIELDS = toFieldList(
  {
    title: 'Task title',
    source_project_name: 'Project',
    source_client_name: 'Client',
    status: 'Status',
    priority: 'Priority',
    due_date: 'Due date',
    assignee_emails: 'Assignee',
    detail: 'Description',
    external_task_url: 'Task URL',
  },
  ['title'],
);

/** Where projects and tasks are read from the same lines, a task belongs to the project of its line. */
export const LINE_IMPORT_FIELDS: FieldList = {
  ...TASK_IMPORT_FIELDS,
  ids: TASK_IMPORT_FIELDS.ids.filter((id) => id !== 'source_project_name' && id !== 'source_client_name'),
};

/**
 * These follow the five main columns, all with one width. Some headings are shorter than the
 * labels used for mapping, such as “Email” for “Client email”.
 */
const REVIEW_EXTRA_COLUMNS = {
  client_email: 'Email',
  client_phone: 'Phone',
  client_representative: 'Representative',
  ...CLIENT_DETAILS,
  project_url: 'Project URL',
};

const RATE_INPUT = { inputMode: 'decimal', placeholder: '—' } as const;

export const REVIEW_COLUMNS: readonly ReviewColumn[] = [
  { field: 'client_name', heading: 'Client', width: 168 },
  { field: 'project_name', heading: 'Project', width: 180 },
  { field: 'project_acronym', heading: 'Acronym', width: 90, input: { maxLength: 6, className: 'uppercase' } },
  { field: 'client_rate', heading: 'Rate ($/hr)', width: 90, input: RATE_INPUT },
  { field: 'project_rate', heading: 'Project rate', width: 98, input: RATE_INPUT },
  ...Object.entries(REVIEW_EXTRA_COLUMNS).map(([field, heading]) => ({
    field,
    heading,
    width: 140,
    input: { placeholder: '—' },
  })),
];
