import { TriangleAlert, X } from 'lucide-react';
import { useLocation, useNavigate } from 'react-router';
import type { Project } from '#core/records/project.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { MaybeElsewhere } from '#ui/loading/MaybeElsewhere.tsx';
import type { ArrivalState } from '../useOtherProject.ts';

/** For who has followed a link to a project that they can't see: they would take the one in view for it, and write there. */
export function LostProject({ instead }: { readonly instead: Pick<Project, 'name'> | undefined }) {
  const { search, state } = useLocation();
  const navigate = useNavigate();
  const lostId = (state as ArrivalState | null)?.lostId;
  if (!lostId) return null;
  return (
    <div role="alert" className="tlm-notice is-warning py-1 pr-1">
      <TriangleAlert className="tlm-i" />
      <span className="min-w-0 flex-1 wrap-anywhere">
        The project of this link is gone, or you aren't in it.
        <MaybeElsewhere place={`/projects?id=${encodeURIComponent(lostId)}`} />
        {instead && ` You are in “${instead.name}” now.`}
      </span>
      <IconButton Icon={X} label="Dismiss" onClick={() => void navigate({ search }, { replace: true })} />
    </div>
  );
}
