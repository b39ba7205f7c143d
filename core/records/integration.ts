import { list, maybe, neededNumber, neededText, record, text } from './record.ts';

/** A door through which outside systems create tasks in one project. */
export interface ProjectIntegration {
  readonly id: number;
  readonly project_id: string;
  readonly name: string;
  /** One of `INTEGRATION_TYPES`, or another that the server knows. */
  readonly type: string;
  readonly is_active: boolean;
  readonly webhook_url: string;
  /** Sent by the outside system as `X-API-Key`. */
  readonly api_key: string;
  readonly requests_count: number;
  readonly last_request_at: string | null;
  /** None where nobody has chosen any: the usual keys hold. */
  readonly field_mappings: FieldMapping | null;
  readonly settings?: IntegrationOptions;
}

/** Task fields to the keys of the incoming JSON that fill them. */
export interface FieldMapping {
  readonly subject: string;
  readonly detail: string;
  readonly priority: string;
  readonly due_date: string;
  readonly assignee_email: string;
  readonly tags: string;
  readonly custom_fields: readonly CustomField[];
}

export interface CustomField {
  /** In the task. */
  readonly internal: string;
  /** In the incoming JSON. */
  readonly external: string;
}

export interface IntegrationOptions {
  readonly force_new_priority: boolean;
  readonly priority_prefix: string;
  readonly auto_assign_to: string;
  readonly add_integration_tag: boolean;
}

/** One request that came in. */
export interface IntegrationLogEntry {
  readonly id: number;
  /** "success"; all else is a failure. */
  readonly status: string;
  /** Words joined by underscores. */
  readonly action: string;
  readonly created_at: string;
  readonly error_message: string | null;
  /** What it carried, as it came. */
  readonly request_data?: string | null;
  /** The task that it made. */
  readonly response_data: { readonly task_id: string | null; readonly task_title?: string | null } | null;
}

/** Of the last 30 days. */
export interface IntegrationStats {
  readonly total_requests: number;
  readonly successful_tasks: number;
  readonly failed_requests: number;
}

const fieldMapping = record<FieldMapping>({
  subject: '',
  detail: '',
  priority: '',
  due_date: '',
  assignee_email: '',
  tags: '',
  custom_fields: list(record<CustomField>({ internal: '', external: '' })),
});

export const projectIntegration = record<ProjectIntegration>({
  id: neededNumber,
  project_id: '',
  name: '',
  type: '',
  is_active: false,
  webhook_url: neededText,
  api_key: neededText,
  requests_count: 0,
  field_mappings: maybe(fieldMapping),
});

export const integrationLogEntry = record<IntegrationLogEntry>({
  id: neededNumber,
  status: '',
  action: '',
  created_at: '',
  error_message: text,
  request_data: text,
});

export const integrationStats = record<IntegrationStats>({
  total_requests: neededNumber,
  successful_tasks: neededNumber,
  failed_requests: neededNumber,
});
