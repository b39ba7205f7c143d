/*
 * Joins the open project's own status list with the company's statuses for the picker, and turns a
 * press into a whole new list.
 */
import { useSelect } from '#core/store/useAppContext.ts';
import { StatusChoices } from '../../projects/StatusChoices.tsx';
import { useOpenProject } from '../openProject.ts';
import { allowedStatuses, toggleStatus } from './allowedStatuses.ts';

/** Which of the company's statuses tasks of the project can have. */
export function StatusChoice(label: { readonly 'aria-labelledby': string }) {
  const { statusList, setStatusList, saved } = useOpenProject();
  const all = useSelect('statusLists', (rows) => rows).map(({ value }) => value);
  // With nothing saved, a press that completes the set gives an empty list, not all values.
  return (
    <StatusChoices
      {...label}
      chosen={allowedStatuses(statusList, all)}
      onToggle={(value) => setStatusList(toggleStatus(value, statusList, all, saved?.project.status_list))}
    />
  );
}
