import { PROJECT_NOTIFICATION_SETTINGS } from '#core/lib/notifications.ts';
import type { Task } from '#core/records/task.ts';
import type { ProjectNotifications, ProjectTasks } from '#core/services/projects.ts';
import { sampleProject } from './project.ts';

/** A project with these tasks, all on one page. */
export function sampleProjectTasks(tasks: readonly Task[] = []): ProjectTasks {
  const project = sampleProject();
  const allOn = Object.fromEntries(PROJECT_NOTIFICATION_SETTINGS.map(({ key }) => [key, true]));
  return {
    project,
    project_users: [],
    linked_company_users: [],
    tasks,
    task_users: tasks.flatMap(({ task_users }) => task_users),
    last_page: 1,
    total_count: tasks.length,
    section_counts: {},
    tags: [],
    title: project.name,
    completed_tasks_last_month: 0,
    inbound_email: null,
    notification_settings: allOn as ProjectNotifications,
    notification_overrides: {},
    global_defaults: {},
  };
}
