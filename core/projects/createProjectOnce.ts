import { changedSince } from '../api/changedSince.ts';
import { createOnce, type Unanswered } from '../api/createOnce.ts';
import type { Attachment } from '../records/attachment.ts';
import type { ProjectResource } from '../records/project.ts';
import { createProject, loadProjectDetails, type NewProject, updateProject } from '../services/projects.ts';

/**
 * Gives what creates one project, however often somebody has to try: it keeps its id, by which an unanswered try is found.
 * A project that is there counts as created. What was changed in the form since that try follows.
 */
export const createProjectOnce = (unanswered?: Unanswered<NewProject>) =>
  createOnce((project: NewProject) => createProject(project), findCreated, unanswered);

async function findCreated(sent: NewProject, wanted: NewProject) {
  const { id } = sent;
  const found = await loadProjectDetails(id);
  if (!found.success) return found.status === 404 ? undefined : found;
  const { project, project_users } = found;
  const { default_client_rate: _, attachments, notifications, ...changes } = changedSince(sent, wanted);
  if (Object.keys(changes).length === 0 && !attachments && !notifications) {
    return { ...found, projects: project, project_users };
  }
  const changed = await updateProject({
    ...changes,
    id,
    ...(attachments && { attachments: attachments.map((file) => storedOf(file, project.files)) }),
    ...(notifications && { notifications }),
  });
  return changed.success ? { ...changed, projects: changed.project } : changed;
}

/** The project's own record of a file, without which it would get the file a second time. */
const storedOf = (file: Attachment, stored: readonly ProjectResource[]): Attachment =>
  stored.find(({ file_path }) => file_path === file.file_path) ?? file;
