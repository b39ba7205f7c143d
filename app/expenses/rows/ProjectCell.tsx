/*
 * Shows the project of an expense and lets another be picked. A pick goes through changeExpense,
 * then offers an undo, then tells the table by onAssigned, in that order and only if the change
 * succeeded.
 */
import { ProjectPickerButton } from '#components/projects/ProjectPickerButton.tsx';
import { useProject } from '#components/projects/useProject.ts';
import { expenseEdits } from '#core/expenses/expenseEdits.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Expense } from '#core/records/expense.ts';
import type { Project } from '#core/records/project.ts';
import { useEdited } from '#core/store/useEdited.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { changeExpense } from '../changes/changeExpense.ts';
import { offerUndo } from '../changes/offerUndo.ts';
import { nameOfExpense } from '../nameOfExpense.ts';
import { useClientOfExpense } from './useClientOfExpense.ts';

interface ProjectCellProps {
  readonly expense: Expense;
  /** Those that can be picked. */
  readonly projects: readonly Project[];
  readonly onAssigned: () => void;
}

/** The project that an expense counts towards. It can be changed, not taken away. */
export function ProjectCell({ expense, projects, onAssigned }: ProjectCellProps) {
  const edited = useEdited(expenseEdits, expense.id, expense);
  const { project_id } = edited;
  // The projects that can be picked may lack the current one, for instance a closed one, so it is
  // handed over separately as unlisted.
  const chosen = useProject(project_id);
  const client = useClientOfExpense(edited);

  const assign = async ({ id, name, client_id: itsClient }: Project) => {
    // Picking the same project again would save nothing new, yet offer an undo.
    if (sameId(id, project_id)) return;
    // The project's client wins; without one the expense keeps the client it had. A project 8 with
    // no client, picked for an expense of client 3, gives project_id 8 and client_id 3. If neither
    // is known, client_id is left out and not sent as empty.
    const client_id = itsClient ?? client?.id;
    const sorting = { project_id: id, ...(client_id && { client_id }) };
    if (!(await changeExpense(edited, sorting, sorting))) return;
    // The edited version was captured before the change, so it still holds the former project and
    // client.
    offerUndo(`Assigned to ${name}.`, [{ before: edited, sorting }]);
    onAssigned();
  };

  return (
    <ProjectPickerButton
      look="row"
      projects={projects}
      selectedProjectId={project_id}
      unlisted={chosen}
      placeholder="Unattached"
      className="max-md:min-h-8"
      label={rowLabel('Project', nameOfExpense(expense))}
      onSelect={(project) => void assign(project)}
    />
  );
}
