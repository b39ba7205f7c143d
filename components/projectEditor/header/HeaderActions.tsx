import { FolderSymlink, Link, X } from 'lucide-react';
import { useNavigate } from 'react-router';
import { getWebUrl } from '#core/lib/links.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { copyWithToast } from '#ui/toasts/copyWithToast.ts';
import { useOpenProject } from '../openProject.ts';
import { useProjectClient } from '../useProjectClient.ts';

/** Whose project it is, and what can be done with the editor. A narrow one can be closed. */
export function HeaderActions() {
  const { projectId, isNarrow, save, close } = useOpenProject();
  const client = useProjectClient();
  const navigate = useNavigate();
  const closing = <IconButton Icon={X} label="Close" size="md" onClick={close} />;
  if (isNarrow) return closing;
  return (
    <div className="flex min-w-44 shrink-9999 items-center justify-end *:flex-none">
      <span className="flex h-8 min-w-0 flex-initial! items-center gap-1.5 px-2 text-12 font-medium text-ink-2">
        <i className="size-3 flex-none rounded-[3px]" style={{ backgroundColor: client?.color ?? undefined }} />
        <span className="max-w-50 truncate" title={client?.name}>
          {client?.name ?? 'No Client'}
        </span>
      </span>
      <IconButton
        Icon={FolderSymlink}
        label="Open in Projects page"
        size="md"
        onClick={async () => {
          if (!(await save())) return; // what was refused stays in sight
          close();
          void navigate(`/projects?id=${projectId}`);
        }}
      />
      <IconButton
        Icon={Link}
        label="Copy project URL"
        size="md"
        onClick={() => void copyWithToast(getWebUrl(), 'URL copied to clipboard!')}
      />
      {closing}
    </div>
  );
}
