import type { Task } from '#core/records/task.ts';

/** What tasks lose on their way to another project, for the question before; nothing where there is nothing to lose. */
export function lostByMove(tasks: readonly Pick<Task, 'tags' | 'project_contract_id'>[]): string {
  const hasTags = tasks.some(({ tags }) => tags.length > 0);
  const hasContracts = tasks.some(({ project_contract_id }) => project_contract_id);
  if (tasks.length === 1) {
    const lost = [hasTags && 'its tags', hasContracts && 'its contract'].filter(Boolean);
    return lost.length > 0 ? `It loses ${lost.join(' and ')}.` : '';
  }
  const lost = [hasTags && 'tags', hasContracts && 'contracts'].filter(Boolean);
  return lost.length > 0 ? `They lose their ${lost.join(' and ')}.` : '';
}
