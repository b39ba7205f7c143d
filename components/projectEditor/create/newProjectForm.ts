import { type FormFiles, NO_FILES } from '#components/files/upload/useFormFiles.ts';
import { stripHtmlTags } from '#core/lib/html.ts';
import { PROJECT_NOTIFICATION_SETTINGS } from '#core/lib/notifications.ts';
import type { Attachment } from '#core/records/attachment.ts';
import type { Client } from '#core/records/client.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import type { NewProject, ProjectNotifications } from '#core/services/projects.ts';

/** What is written into the Add Project dialog. */
export interface NewProjectForm extends FormFiles {
  /** The one that the project will have. */
  readonly id: string;
  readonly name: string;
  readonly acronym: string;
  readonly url: string;
  readonly status: Project['status'];
  /** HTML. */
  readonly description: string;
  /** Empty for none. */
  readonly client_id: string;
  /** "YYYY-MM-DD". */
  readonly due_at: string;
  readonly estimate: string;
  readonly users: readonly CompanyUser['id'][];
  /** Status values in the order in which they were chosen. */
  readonly statuses: readonly string[];
  readonly notifications: ProjectNotifications;
}

export const ALL_ON = Object.fromEntries(
  PROJECT_NOTIFICATION_SETTINGS.map(({ key }) => [key, true]),
) as ProjectNotifications;

/** It has no id before something is written: what comes back after a crash brings the one that it had. */
export const BLANK_PROJECT: NewProjectForm = {
  ...NO_FILES,
  id: '',
  name: '',
  acronym: '',
  url: '',
  status: 'open',
  description: '',
  client_id: '',
  due_at: '',
  estimate: '',
  users: [],
  statuses: [],
  notifications: ALL_ON,
};

/** One part, so that a draft comes back whole: by its id we find out whether the server already has the project. */
export const NEW_PROJECT_PARTS = [
  {
    label: 'Project',
    fields: Object.keys(BLANK_PROJECT) as (keyof NewProjectForm)[],
    words: ({ name, acronym, url, estimate, description }: NewProjectForm) =>
      [name, acronym, url, estimate, stripHtmlTags(description)]
        .map((text) => text.trim())
        .filter(Boolean)
        .join(', '),
  },
];

export function toNewProject(
  { files: _files, unstored: _names, statuses, ...form }: NewProjectForm,
  client: Pick<Client, 'client_company_id'> | undefined,
  stored: { readonly description: string; readonly attachments: readonly Attachment[] },
): NewProject {
  return {
    ...form,
    ...stored,
    client_company_id: client?.client_company_id ?? '',
    default_client_rate: '',
    status_list: statuses.join(','),
  };
}
