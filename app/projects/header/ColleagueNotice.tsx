import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import { isOwner } from '#core/session/role.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

interface ColleagueNoticeProps {
  readonly colleague: CompanyUser | undefined;
  readonly projectId: Project['id'];
  /** Closes the dialog that the notice stands in. */
  readonly onLeave: () => void;
}

/** Says of somebody who works in the company how they come into a project: they can't be its guest. */
export function ColleagueNotice({ colleague, projectId, onLeave }: ColleagueNoticeProps) {
  const { state, setItem } = useAppContext();
  const mayAdd = isOwner(state.userData);
  const openEditor = () => {
    onLeave();
    setItem('editProjectId', projectId);
  };
  return (
    <div role="status" className="empty:hidden">
      {colleague && (
        <div className="tlm-notice">
          <span className="min-w-0 flex-1">
            {colleague.name} needs no invitation:{' '}
            {mayAdd ? "use “Add people” in the project's editor." : 'an owner can add them to the project.'}
          </span>
          {mayAdd && (
            <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={openEditor}>
              Open editor
            </button>
          )}
        </div>
      )}
    </div>
  );
}
