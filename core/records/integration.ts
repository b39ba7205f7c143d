/** A door through which outside systems create tasks in one project. */
export interface ProjectIntegration {
  readonly id: number;
  readonly project_id: string;
  readonly name: string;
  readonly type: 'webhook' | 'wordpress' | 'zapier' | 'form' | 'api';
  readonly is_active: boolean;
  readonly webhook_url: string;
  /** Sent by the outside system as `X-API-Key`. */
  readonly api_key: string;
  readonly requests_count: number;
  readonly last_request_at: string | null;
  readonly field_mappings: FieldMapping;
  readonly settings: IntegrationOptions;
}

/** Task fields to the keys of the incoming JSON that fill them. */
export interface FieldMapping {
  readonly subject: string;
  readonly detail: string;
  readonly priority: string;
  readonly due_date: string;
  readonly assignee_email: string;
  readonly tags: string;
  readonly custom_fields?: readonly { readonly internal: string; readonly external: string }[];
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
  readonly status: 'success' | 'failed';
  /** Words joined by underscores. */
  readonly action: string;
  readonly created_at: string;
  readonly error_message: string | null;
  readonly response_data: { readonly task_id: string; readonly task_title: string } | null;
}
